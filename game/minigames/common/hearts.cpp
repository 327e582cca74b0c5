/*
 * Draws a row of small hearts, with a full one over an empty one at each place, and plays the loss
 * of one with a large heart in the middle of the play area. The constructor builds the row and the
 * large heart, which stays hidden until lose needs it. lose runs a chain of transitions in which
 * each step starts the next, and the last one updates the row through refresh. While the chain
 * runs the big layer is visible, and that is the state that is_losing reads.
 */
#include "game/minigames/common/hearts.hpp"

#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/let_developers_hide.hpp"

namespace easings = engine::easings;

hearts::hearts(int count) {
    const auto place = edge_place{.left = 75, .top = 28}.point();
    x = place.x, y = place.y;
    auto& small = add_layer("small");
    for (int heart = 1; heart <= count; ++heart) {
        const std::string number = std::to_string(heart);
        const float place = 33 * float(heart - 1);
        for (const auto& [item, file] : {std::pair{"heart_empty_", "small_heart_empty.png"},
                                         {"heart_fill_", "small_heart.png"}})
            items[item + number] = add_image({.image = dirs_def::hearts + file, .width = 29, .height = 28, .x = place},
                                             small);
    }
    refresh(count);
    add_big_heart();
    let_developers_hide(*this);
}

// Hearts are numbered from 1 and the loop ends at the first number without an item, so the count
// isn't stored anywhere. Of three hearts with left = 2, the third loses its full picture and shows
// the empty one beneath.
void hearts::refresh(int left) {
    for (int heart = 1; auto* full = item("heart_fill_" + std::to_string(heart)); ++heart)
        full->visible = heart <= left;
}

// An empty heart, its colour, and a shine over it.
void hearts::add_big_heart() {
    auto& big = add_layer("big");
    big.visible = false;
    add_image({.image = dirs_def::hearts + "big_heart_empty.png", .width = 106, .height = 100}, big);
    auto& middle = add_group("middle", "big");
    auto& colour = add_image({.image = dirs_def::hearts + "big_heart_color.png", .width = 100, .height = 88}, middle);
    utils::set_thumb_mask(colour, dirs_def::hearts + "big_heart_mask", {.offset_y = -3.5f});
    add_image({.image = dirs_def::hearts + "big_heart_shine.png", .width = 106, .height = 100}, middle);
}

void hearts::lose(int left) {
    constexpr float drained = 88, gone = 0.0001f;
    auto& big = *layers["big"];
    auto& middle = *groups["middle"];
    const auto centre = to_local(engine::screen::play_area().centre());
    big.x = centre.x, big.y = centre.y;
    big.visible = true, big.alpha = 0;
    big.set_scale(gone);
    // The drain moves this mask to 88, the height of the colour picture, so the mask is put on
    // again for each loss.
    utils::set_thumb_mask(middle, dirs_def::windows + "window_bg_mask");

    const auto next = [this](engine::display_object& what, engine::transition_params how, std::function<void()> then) {
        how.on_complete = std::move(then);
        create_transition("lose_life", what, std::move(how));
    };
    // These closures run after lose has returned: next and left travel as copies, while big and
    // middle refer to the display objects themselves.
    const auto vanish = [=, this, &big] {
        next(big, {.alpha = 0, .x_scale = gone, .y_scale = gone, .time = 200, .shape = easings::in_back},
             [this, &big, left] { big.visible = false, refresh(left); });
    };
    const auto drain = [=, &middle] {
        sounds::play_sound("froggy_empty_heart");
        next(middle, {.numbers = {{&middle.mask.y, drained}}, .time = 400, .delay = 100, .shape = easings::out_sine},
             vanish);
    };
    // The chain is written from its end to its beginning. This step runs first and takes 200 ms,
    // the drain waits 100 and takes 400, and vanish takes 200, so a loss lasts about 900 ms.
    next(big, {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 200, .shape = easings::out_back}, drain);
}
