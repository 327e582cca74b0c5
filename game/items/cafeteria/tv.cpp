/*
 * Switches a television on and off by a tap and changes its picture while the room lives. The
 * state, the sound and the animation all go through turn, which is called once at the start, so
 * the set begins switched on.
 */
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/rooms/room_item.hpp"

namespace cafeteria {

namespace {

constexpr double programme_time = 2500;    // ms
constexpr float dot = 0.01f;

// The picture collapses to a line, and the line to a dot.
void switch_picture(room_item& tv, bool on, double time) {
    auto& screen = tv.part("tv");
    if (on) screen.visible = true;
    const float size = on ? 1 : dot;
    // Off, the height shrinks from 0 to 250 ms and the width from 150 to 250, so both end together
    // and the screen can be hidden then. On, both grow at once.
    tv.create_transition("width", screen,
                         {.x_scale = size, .time = (on ? 250 : 100) * time, .delay = (on ? 0 : 150) * time});
    tv.create_transition("height", screen, {.y_scale = size, .time = 250 * time,
                                            .on_complete = [&screen, on] { screen.visible = on; }});
}

}  // namespace

void add_cafeteria_tv_functions(room_item& tv) {
    auto& sound = tv.own<engine::play_id>();
    tv.turn = [&tv, &sound](bool on, bool no_anim) {
        tv.is_on = on;
        if (!no_anim) sounds::stop_play_sound(sound, on ? "monitor_on" : "monitor_off");
        switch_picture(tv, on, no_anim ? 0 : 1);
        tv.report();
    };
    turn_on_tap(tv);
    tv.turn(true);
    tv.create_timer("programme", programme_time, [&tv, last = 0]() mutable {
        // Kept in the lambda between ticks, to be passed as the number to differ from.
        last = utils::different_random(3, last);
        for (int i = 1; i <= 3; ++i) tv.part("tv_on" + std::to_string(i)).visible = i == last;
    }, 0);
}

}  // namespace cafeteria
