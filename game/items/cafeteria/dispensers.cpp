/*
 * Sets up the things that pour while they are held. Bottles, shakers and tubes share one
 * description of tilt, effect and sounds, which add_pouring() carries out. The bottle with a pump
 * has its own touch handler: it turns, pumps for as long as the touch lasts, and comes to rest
 * when it ends.
 */
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/pouring.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

// The whole thing tilts, and shows how what is in it runs to its mouth.
static pouring_manner dispenser(const char* effect, pouring_manner::spout spout, std::vector<std::string> sounds) {
    return {.effect = effect, .left = spout, .tilt = -130, .tilt_time = 250, .back_time = 150, .resting = "item",
            .tilted = "tilt", .sounds = std::move(sounds), .sound_after = 250, .sound_fade = 100};
}

// Bottles of oil and sauce, and shakers of salt and spices.
void add_oil_functions(room_item& bottle) {
    const int kind = bottle.properties.value("particle_id", 1);
    // Any other type, or none, pours as salt does; the kind is 1 unless the item says otherwise.
    if (bottle.properties.value("particle_type", "") == "oil")
        add_pouring(bottle, dispenser("oil_particles", {{-18, 3}, kind},
                                      {"dressing_spill_1", "dressing_spill_2", "dressing_spill_3"}));
    else
        add_pouring(bottle, dispenser("salt_particles", {{-14, 0}, kind},
                                      {"salt_pepper_shaking_1", "salt_pepper_shaking_2"}));
}

void add_toothpaste_functions(room_item& tube) {
    pouring_manner how = dispenser("toothpaste_particles", {{-35, 10}}, {"toothpaste_use_1", "toothpaste_use_2"});
    // The shared manner tilts by -130; a tube needs far less.
    how.tilt = -40;
    add_pouring(tube, how);
}

void add_dish_soap_functions(room_item& bottle) {
    pouring_manner how = dispenser("dish_soap_particles", {{-20, 0}}, {"detergent_spill"});
    how.resting = how.tilted = "";
    how.sound_after = 0;
    add_pouring(bottle, how);
}

// ---- a bottle with a pump: a squirt with each stroke ----

namespace {

constexpr auto squirts = "washing_soap_particles";

void squirt(room_item& bottle) {
    // The particles live in a layer of the room, not in the bottle, and so neither turn nor vanish
    // with it.
    services::lib_particles.preset(
        squirts, services::preset_options{.play = true, .group = *bottle.room_ref->layer("front2"),
                                          .target = bottle.part("cap"), .target_offset_x = -10, .target_offset_y = -5});
    sounds::play_sound("soap_dispenser");
}

void pump(room_item& bottle, float rest) {
    // The first squirt comes at once, since on_repeat fires only after a full stroke. The loop has
    // no end of its own: the release has to take over the transition "cap".
    squirt(bottle);
    bottle.create_transition("cap", bottle.part("cap"), {.y = rest + 3, .y_scale = 0.9f, .time = 550,
                                                         .shape = engine::easings::continuous_loop, .iterations = 0,
                                                         .on_repeat = [&bottle] { squirt(bottle); }});
}

}  // namespace

void add_washing_soap_functions(room_item& bottle) {
    // Read once, before any stroke: during one the cap's y is off its rest by up to 3, and a
    // release then would settle it in the wrong place.
    const float rest = bottle.part("cap").y;
    bottle.on_touch = [&bottle, rest](const item_event& event) {
        auto turn = [&](float angle, double time, std::function<void()> then) {
            bottle.create_transition("rotate", *bottle.rotate_group,
                                     {.rotation = angle, .time = time, .on_complete = std::move(then)});
        };
        // Pumping waits until the bottle has finished turning.
        if (event.began()) turn(-60, 250, [&bottle, rest] { pump(bottle, rest); });
        if (!event.ended()) return;
        turn(0, 150, {});
        bottle.create_transition("cap", bottle.part("cap"), {.y = rest, .y_scale = 1, .time = 150});
        services::lib_particles.preset(squirts, services::preset_options{.stop = true});
    };
    // A bottle may go in the middle of a stroke, and its effect would outlive it.
    bottle.on_destroy = [] { end_effect(squirts); };
}

}  // namespace cafeteria
