/*
 * Sets out the balloons by the place of their operation, lets them pop in one after another and
 * reports the tapped one through chosen. Taps are ignored until the last has arrived and again
 * after a choice. The hand points at the balloon with the lowest place.
 */
#include "game/minigames/mathematics/balloon_menu.hpp"

#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/common/hint_hand.hpp"

namespace mathematics {

balloon_menu::balloon_menu() {
    y = 292.5f;
    add_layer("shelf").add<engine::image>("images/ui/shelf.png").x = engine::screen::play_area().centre().x;
    add_layer("balloons");
    for (const operation& each : definitions::get().operations) add_balloon(each);
    const auto& first = *std::ranges::min_element(definitions::get().operations, {}, &operation::place);
    const auto& body = *item<balloon>(first.name);
    // The balloon's origin is the end of its string, so the hand aims 70 points higher.
    const engine::point at{body.x, body.y - 70};
    add_item<hint_hand>("hand", *this).keep_showing({at, at}, 200, 5000);
}

void balloon_menu::add_balloon(const operation& of) {
    const auto& def = definitions::get();
    const auto screen = engine::screen::play_area();
    auto& weight = layers["shelf"]->add<engine::image>(picture("balloon_base"));
    auto& made = add_item<balloon>(of.name, *layers["balloons"], of);
    // Balloon and weight share this x. On a screen 450 wide the places 1 to 4 lie at 75, 175, 275
    // and 375 from the left edge.
    made.x = weight.x = screen.x_min + (float(of.place) - 0.25f) * screen.width() / 4.5f;
    made.y = def.balloon_y, weight.y = def.weight_y;
    made.item("full")->touch = [this, &made](const engine::touch_event& e) {
        if (!busy_ && e.phase == engine::touch_phase::began) choose(made);
        return true;
    };
    // Places must run from 1 to the number of operations: the last one unlocks the menu, and
    // without it busy_ would stay true.
    made.pop_in(200 * (of.place - 1), [this, is_last = of.place == int(def.operations.size())] {
        if (is_last) busy_ = false;
    });
}

void balloon_menu::choose(balloon& tapped) {
    // Not reset afterwards, so one menu yields one choice.
    busy_ = true;
    item<hint_hand>("hand")->hide();
    sounds::play_sound("math_select_baloon");
    chosen(tapped.of, tapped.to_content({}));
    tapped.visible = false;
}

void balloon_menu::hide() {
    // The chosen balloon gets the flight too, but it is already invisible.
    for (const operation& each : definitions::get().operations) item<balloon>(each.name)->fly_off(100 * each.place);
    auto& shelf = *layers["shelf"];
    create_transition("hide", shelf, {.y = shelf.height(), .time = 250, .shape = engine::easings::in_sine});
}

}  // namespace mathematics
