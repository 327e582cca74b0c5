/*
 * Keeps a balloon swaying without end, while a tap bursts it and blows it up anew. The swaying
 * chains itself, as each swing starts the next when it is done. The tap changes only the scale of
 * the full part and the swaying only angles, so the two can run side by side.
 */
#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_item.hpp"

namespace classroom {

namespace {

constexpr auto shreds = "balloon_particles";

void sway(room_item& item) {
    engine::group& string = *item.layer("balloon");
    const double time = engine::random_float(2000, 3000);
    // It swings to the side it isn't on: from -7 to somewhere between 5 and 10, with the full part
    // leaning to -5 against it. From 0 it goes to the negative side.
    const int side = string.rotation < 0 ? 1 : -1;
    auto to = [&](float angle) {
        return engine::transition_params{.rotation = angle, .time = time, .shape = engine::easings::in_out_sine};
    };
    item.create_transition("lean", item.part("full"), to(float(-5 * side)));
    auto swing = to(float(side * engine::random_int(5, 10)));
    swing.on_complete = [&item] { sway(item); };
    item.create_transition("swing", string, swing);
}

void pop(room_item& item) {
    sounds::play_sound("balloon_pop_0" + std::to_string(engine::random_int(1, 4)));
    services::lib_particles.preset(shreds, services::preset_options{.play = true, .one_shot = true, .x = 0, .y = -40,
                                                                    .group = item.layer("balloon")});
}

void inflate(room_item& item) {
    sounds::play_sound("balloon_fill");
    // Shrunk at once, so that the burst balloon seems gone before the new one grows.
    item.part("full").set_scale(0.01f);
    item.create_transition("inflate", item.part("full"),
                           {.x_scale = 1, .y_scale = 1, .time = 1000, .shape = engine::easings::out_sine});
}

}  // namespace

void add_balloon_functions(room_item& balloon) {
    balloon.on_touch = [&balloon](const item_event& event) { if (event.ended()) pop(balloon), inflate(balloon); };
    balloon.on_destroy = [] { end_effect(shreds); };
    sway(balloon);
}

}  // namespace classroom
