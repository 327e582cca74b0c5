/*
 * Handles the touches by which decorations are hung on the tree, moved and taken off. A touch on
 * an offered picture makes a copy and hands the touch on to it; touched() then takes the copy
 * through pick_up(), dragging and release(), which ends in stick() or vanish(). on_spot_ and
 * record_ change together, so that restore() can hang the same decorations again. The lights are
 * dragged like the rest but take no spot: dropped on the tree, they turn lights_ on and their copy
 * vanishes.
 */
#include "game/items/hall/xmas_decorations.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/rooms/room_object.hpp"

namespace hall {

using engine::point;
using engine::touch_phase;

namespace {

constexpr int kinds = 12;
constexpr point lights_home{0, -75};

std::string name_of(int number) { return "decoration_" + std::to_string(number); }

}  // namespace

xmas_decorations::xmas_decorations(room_item& tree, xmas_record& record, const xmas_box& box)
    : tree_(tree), record_(record), box_(box), lights_(tree), hung_(tree.add_group("decoration", "tree")) {
    for (int number = 1; number <= kinds; ++number) {
        auto* offered = tree.item(name_of(number));
        if (offered) offered->touch = [this, number, offered](const engine::touch_event& event) {
            if (!can_decorate() || event.phase != touch_phase::began) return false;
            // The offered picture stays where it is; the copy receives this same event and goes on
            // to pick_up().
            engine::touch::hand_on(event, copy_of(number, {offered->x, offered->y}));
            return true;
        };
    }
    tree.part("lights_touch").touch = [this](const engine::touch_event& event) { return take_lights_off(event); };
    restore();
}

void xmas_decorations::restore() {
    for (int spot = 1; spot < int(xmas_spots.size()); ++spot) {
        const int number = record_.hung_on(spot);
        // An empty spot reads as 0, so this relies on the tree having no decoration_0.
        if (!tree_.item(name_of(number))) continue;
        const xmas_spot& place = xmas_spots[std::size_t(spot)];
        copy& one = copy_of(number, place.at);
        one.set_scale(place.scale);
        one.spot = spot;
        on_spot_[std::size_t(spot)] = one;
    }
    if (record_.lights()) lights_.turn(true, true);
}

bool xmas_decorations::can_decorate() const { return tree_.enabled && box_.opened(); }

bool xmas_decorations::is_lights(int number) const {
    return tree_.part_data(name_of(number)).value("lights", false);
}

xmas_decorations::copy& xmas_decorations::copy_of(int number, point at) {
    const auto& offered = tree_.part<engine::image>(name_of(number));
    auto& one = hung_.add<copy>(offered.path(), offered.w, offered.h);
    one.name = tree_.room_ref->get_unique_idx("tmp_item_");
    one.number = number;
    one.x = at.x, one.y = at.y;
    one.touch = [this, &one](const engine::touch_event& event) { return touched(one, event); };
    return one;
}

bool xmas_decorations::take_lights_off(const engine::touch_event& event) {
    if (!can_decorate() || !lights_.on() || event.phase != touch_phase::began) return false;
    // Finds the decoration marked as lights; if none is, the search stops at 12.
    int number = 1;
    while (number < kinds && !is_lights(number)) ++number;
    engine::touch::hand_on(event, copy_of(number, hung_.to_local({event.x, event.y})));
    // Off as soon as they are lifted: a drop outside the tree leaves them off, one inside turns
    // them on again in release().
    lights_.turn(false);
    record_.set_lights(false);
    return true;
}

bool xmas_decorations::touched(copy& one, const engine::touch_event& event) {
    if (event.phase == touch_phase::began) {
        if (!can_decorate() || one.gliding) return false;
        pick_up(one, event);
        return true;
    }
    if (!is_held(event)) return false;
    if (is_lifted(event)) return release(one), true;
    const point finger = hung_.to_local({event.x, event.y});
    one.x = finger.x - one.grab.x, one.y = finger.y - one.grab.y;
    return true;
}

void xmas_decorations::pick_up(copy& one, const engine::touch_event& event) {
    engine::touch::set_focus(&one, event.finger);
    const point finger = hung_.to_local({event.x, event.y});
    // Keeps the same point under the finger: with the finger at 105 and the copy at 100, grab is
    // 5, and a finger at 120 puts the copy at 115.
    one.grab = {finger.x - one.x, finger.y - one.y};
    one.to_front();
    // A fresh copy has spot 0 and skips this; one taken from the tree frees its spot both here and
    // in the record.
    if (const int spot = std::exchange(one.spot, 0)) {
        on_spot_[std::size_t(spot)] = nullptr;
        record_.hang(spot, 0);
    }
    engine::start_transition(one, {.name = "place", .x_scale = 1.1f, .y_scale = 1.1f, .time = 200});
    sounds::stop_play_sound(sound_, "decoration_pickup");
}

void xmas_decorations::release(copy& one) {
    const auto& outline = tree_.part("tree_touch");
    const bool inside = outline.hit({one.x - outline.x, one.y - outline.y});
    if (is_lights(one.number)) {
        sounds::stop_play_sound(sound_, inside ? "decoration_stick" : "decoration_relase");
        if (inside) {
            lights_.turn(true);
            record_.set_lights(true);
            // Has no name, unlike the "place" transition that vanish() starts to run beside it.
            engine::start_transition(one, {.x = lights_home.x, .y = lights_home.y, .time = 100});
        }
        return vanish(one);
    }
    const int spot = choose_xmas_spot({one.x, one.y}, inside, [this](int n) { return bool(on_spot_[std::size_t(n)]); });
    sounds::stop_play_sound(sound_, spot ? "decoration_stick" : "decoration_relase");
    spot ? stick(one, spot) : vanish(one);
}

void xmas_decorations::stick(copy& one, int spot) {
    // The record needs no clearing for the old copy, as hang() below overwrites its number.
    if (copy* before = on_spot_[std::size_t(spot)].get()) vanish(*before);
    on_spot_[std::size_t(spot)] = one;
    one.spot = spot;
    record_.hang(spot, one.number);
    const xmas_spot& place = xmas_spots[std::size_t(spot)];
    // Until the glide ends touched() refuses a new touch, so dragging cannot work against the
    // transition.
    one.gliding = true;
    engine::start_transition(one, {.name = "place", .x = place.at.x, .y = place.at.y, .x_scale = place.scale,
                                   .y_scale = place.scale, .time = 200,
                                   .on_complete = [&one] { one.gliding = false; }});
    flash(one);
}

void xmas_decorations::flash(copy& one) {
    // Must come before the new effect is set: cancelling runs the old on_cancel, which empties
    // one.effect.
    engine::cancel_transitions(one, "flash");
    one.effect = engine::effect("filter.exposure");
    const float brightest = tree_.part_data(name_of(one.number)).value("max_exposure", 0.75f);
    auto end = [&one] { one.effect = {}; };
    engine::start_transition(one, {.name = "flash", .numbers = {{one.effect.value("exposure"), brightest}}, .time = 750,
                                   .shape = engine::easings::continuous_loop, .on_complete = end, .on_cancel = end});
}

void xmas_decorations::vanish(copy& one) {
    // A copy pushed off its spot still carries that spot's number; if it could be picked up again,
    // it would clear the entry of the one that replaced it.
    one.touchable = false;
    engine::start_transition(one, {.name = "place", .alpha = 0, .x_scale = 0.5f, .y_scale = 0.5f, .time = 100,
                                   .on_complete = [&one] { one.remove(); }});
}

}  // namespace hall
