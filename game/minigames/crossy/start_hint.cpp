#include "game/minigames/crossy/start_hint.hpp"

#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/items/common/corners.hpp"

namespace crossy {

namespace easings = engine::easings;

start_hint::start_hint(bool christmas) {
    const auto centre = engine::screen::play_area().centre();
    const auto picture = [christmas](const char* plain, const char* of_christmas) {
        return dirs_def::hint + (christmas ? of_christmas : plain);
    };
    const auto add_place = [&](const char* name, engine::point from_centre, float rotation) {
        auto& place = add_group(name);
        place.x = centre.x + from_centre.x, place.y = centre.y + from_centre.y;
        add_image({.image = picture("crossy_arrow_faded.png", "crossy_arrow_xmas.png"), .rotation = rotation,
                   .alpha = 0.75f}, place);
    };
    add_place("left", {-70, 80}, -90);
    add_place("right", {70, 80}, 90);
    add_place("up", {0, 30}, 0);
    const std::string ring = dirs_def::hint + "tap_tap";
    items["circle"] = add_image({.sprite_data = ring + ".json", .image = ring + ".png", .no_autoplay = true,
                                 .alpha = christmas ? 0.25f : 0.75f,
                                 .tint = christmas ? engine::colour{1, 0, 0} : engine::colour{}}, *groups["up"]);
    auto& circle = *item<engine::sprite>("circle");
    circle.visible = false;
    circle.on_sprite = [&circle](engine::sprite::phase what) { circle.visible = what != engine::sprite::phase::ended; };
    items["hand"] = add_image({.image = picture("hand_orange_lighter.png", "hand_xmas.png"), .anchor_x = 0.45f,
                               .anchor_y = 0.05f, .rotation = -35}, *groups["up"]);
    tap();
}

// With its finger pressed down.
engine::image& start_hint::put_hand(const char* place, float right, float down) {
    auto& hand = *item<engine::image>("hand");
    groups[place]->insert(hand);
    hand.x = right, hand.y = down;
    hand.corners = {-4, 2, 2, 1, -2, 1, 4, 2};
    return hand;
}

void start_hint::tap() {
    auto& hand = put_hand("up", -1, 28);
    hand.alpha = 1;
    create_timer("circle", 300, [this, &hand] {
        auto& circle = *item<engine::sprite>("circle");
        circle.x = hand.x, circle.y = hand.y;
        circle.play();
    });
    const auto go_on = [this] {
        if (only_forward_) return tap();
        swipe("right", -30, [this] { swipe("left", 30, [this] { tap(); }); });
    };
    create_transition("finger", hand, {.numbers = corners_to(hand.corners, {}), .time = 750, .shape = easings::continuous_loop,
                                       .on_complete = [this, &hand, go_on] {
        create_transition("hand", hand, {.alpha = 0, .time = 200});
        create_timer("next", 700, go_on);
    }});
}

void start_hint::swipe(const char* side, float from, std::function<void()> then) {
    auto& hand = put_hand(side, from, -3);
    create_transition("finger", hand, {.numbers = corners_to(hand.corners, {}), .time = 350, .shape = easings::in_sine});
    create_transition("hand", hand, {.alpha = 1, .time = 200, .shape = easings::out_sine, .on_complete = [this, &hand] {
        create_transition("hand", hand, {.alpha = 0, .time = 200, .delay = 550});
    }});
    create_transition("slide", hand, {.x = -from, .time = 700, .delay = 250});
    create_timer("next", 1250, std::move(then));
}

void start_hint::show_forward() {
    if (is_over_) return;
    only_forward_ = true;
    cancel_all();
    tap();
}

void start_hint::fade() {
    if (std::exchange(is_over_, true)) return;
    create_transition("fade", *this, {.alpha = 0, .time = 250, .shape = easings::out_sine,
                                      .on_complete = [this] { cancel_all(); }});
}

}  // namespace crossy
