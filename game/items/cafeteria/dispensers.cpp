#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/pouring.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

// Bottles of oil and sauce, and shakers of salt and spices.
void add_oil_functions(room_item& bottle) {
    const int kind = bottle.properties.value("particle_id", 1);
    if (bottle.properties.value("particle_type", "") == "oil")
        add_pouring(bottle, {.effect = "oil_particles", .id = kind, .spout = {-18, 3},
                             .sounds = {"dressing_spill_1", "dressing_spill_2", "dressing_spill_3"}});
    else
        add_pouring(bottle, {.effect = "salt_particles", .id = kind, .spout = {-14, 0},
                             .sounds = {"salt_pepper_shaking_1", "salt_pepper_shaking_2"}});
}

void add_toothpaste_functions(room_item& tube) {
    add_pouring(tube, {.effect = "toothpaste_particles", .spout = {-35, 10}, .tilt = -40,
                       .sounds = {"toothpaste_use_1", "toothpaste_use_2"}});
}

void add_dish_soap_functions(room_item& bottle) {
    add_pouring(bottle, {.effect = "dish_soap_particles", .spout = {-20, 0}, .sounds = {"detergent_spill"},
                         .sounds_at_once = true});
}

// ---- a bottle with a pump: a squirt with each stroke ----

namespace {

constexpr auto squirts = "washing_soap_particles";

void squirt(room_item& bottle) {
    services::lib_particles.preset(
        squirts, services::preset_options{.play = true, .group = *bottle.room_ref->layer("front2"),
                                          .target = bottle.part("cap"), .target_offset_x = -10, .target_offset_y = -5});
    sounds::play_sound("soap_dispenser");
}

void pump(room_item& bottle, float rest) {
    squirt(bottle);
    bottle.create_transition("cap", bottle.part("cap"), {.y = rest + 3, .y_scale = 0.9f, .time = 550,
                                                         .shape = engine::easings::continuous_loop, .iterations = 0,
                                                         .on_repeat = [&bottle] { squirt(bottle); }});
}

}  // namespace

void add_washing_soap_functions(room_item& bottle) {
    const float rest = bottle.part("cap").y;
    bottle.on_touch = [&bottle, rest](const item_event& event) {
        auto turn = [&](float angle, double time, std::function<void()> then) {
            bottle.create_transition("rotate", *bottle.rotate_group,
                                     {.rotation = angle, .time = time, .on_complete = std::move(then)});
        };
        if (event.began()) turn(-60, 250, [&bottle, rest] { pump(bottle, rest); });
        if (!event.ended()) return;
        turn(0, 150, {});
        bottle.create_transition("cap", bottle.part("cap"), {.y = rest, .y_scale = 1, .time = 150});
        services::lib_particles.preset(squirts, services::preset_options{.stop = true});
    };
    bottle.on_destroy = [] { end_effect(squirts); };
}

}  // namespace cafeteria
