/*
 * Shows the player where something he lacks is, by bouncing a button or by sliding the room
 * sideways until a thing is on the screen. The two functions that bring a thing into view begin
 * with the same check and share one slide. They part when that slide is cut short: one then drops
 * its callback, the other waits for quiet and tries again.
 */
#include "game/items/common/hint.hpp"

#include <algorithm>
#include <cmath>

#include "engine/stage.hpp"
#include "engine/tap_run.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/round_button.hpp"

void hint_at_button(const room_item& item) {
    auto* button = item.item<round_button>("button");
    if (button && button->visible) bring_into_sight(*item.room_ref, *button, [button] { button->bounce_hint(); });
}

// Their button lies far from where the player looks.
void hint_at_heroes(const room_object& room, int times) {
    const auto is_here = [](const hero_item* hero) { return !hero->in_inventory; };
    if (times == 0 || room.wrapper_ref.inventory_open) return;
    if (std::ranges::any_of(room.heroes.character_objects.all(), is_here)) return;
    auto& button = lib_interface::interface->button("char_button");
    button.bounce_hint();
    // With times = 4 the button jumps at 0, 600, 1200 and 1800 ms, and the fifth call finds 0 and
    // ends. Each round checks the shelf and the heroes anew, so the jumping stops once either has
    // changed.
    button.create_timer("beckon", 600, [room = engine::ref(room), times] {
        if (room) hint_at_heroes(*room, times - 1);
    });
}

static bool is_in_sight(const engine::display_object& thing) {
    const engine::box screen = engine::screen::play_area(), drawn = thing.content_bounds();
    return drawn.x_min >= screen.x_min && drawn.x_max <= screen.x_max;
}

static void slide_to(const room_object& room, const engine::display_object& thing, std::function<void(bool arrived)> then) {
    constexpr float beside = 50;  // points from it to the screen's edge
    const engine::box screen = engine::screen::play_area(), drawn = thing.content_bounds();
    room_wrapper& wrapper = room.wrapper_ref;
    // Positive moves the room to the right. On a screen from 0 to 1000 a thing from 1200 to 1300
    // gives 1000 - 50 - 1300 = -350, which takes 250 + 700 = 950 ms, even where the clamp shortens
    // the way.
    const float way =
        drawn.x_min < screen.x_min ? screen.x_min + beside - drawn.x_min : screen.x_max - beside - drawn.x_max;
    const auto stopped = [&wrapper, then = std::move(then), thing = engine::ref(thing)](bool completed) {
        wrapper.update_room = false;
        wrapper.room()->slide_touch_ended();
        if (thing) then(completed);
    };
    wrapper.update_room = true;
    wrapper.slide_to(std::clamp(wrapper.position() + way, wrapper.right_end(), 0.0f), 250 + 2 * std::abs(way),
                     engine::easings::in_out_sine, stopped);
}

void bring_into_sight(const room_object& room, engine::display_object& thing, std::function<void()> then) {
    if (is_in_sight(thing)) return then();
    engine::tap_run::when_over(thing, [&room, &thing, then = std::move(then)] {
        slide_to(room, thing, [then](bool arrived) { if (arrived) then(); });
    });
}

static void when_at_rest(engine::display_object& thing, std::function<void()> then) {
    constexpr double rest = 1000;  // ms
    engine::start_timer(thing, rest, [&thing, then = std::move(then)] {
        // A touch 400 ms into the wait leaves only 600 ms of quiet at its end, so another full
        // second follows.
        if (engine::touch::untouched_ms() < rest) when_at_rest(thing, then);
        else then();
    });
}

void watch(const room_object& room, engine::display_object& thing, std::function<void()> then) {
    if (is_in_sight(thing)) return then();
    slide_to(room, thing, [&room, &thing, then = std::move(then)](bool arrived) {
        if (arrived) then();
        else when_at_rest(thing, [&room, &thing, then] { watch(room, thing, then); });
    });
}
