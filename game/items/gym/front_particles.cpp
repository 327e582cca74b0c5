/*
 * Covers the yard with falling leaves, or with snow when the christmas pack is on.
 */
#include "game/frame/dirs_def.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

void add_front_particles_functions(room_item& yard) {
    constexpr engine::point above_its_middle{855, -200};
    if (!tavrin_settings.pack("christmas")) {
        play_effect("gym_leaf_particles", yard, above_its_middle);
        // The leaf effect is ended by name when the yard goes.
        yard.on_destroy = [] { end_effect("gym_leaf_particles"); };
        return;
    }
    // One emitter per flake picture, each kept in the yard's items under its own name.
    for (const std::string flake : {"1", "2", "3"})
        yard.items["snow_emitter_" + flake] = services::lib_particles.new_emitter(services::emitter_options{
            .file = "data/particles/snow_particles.json", .image = dirs_def::gym_snow + "snowflake" + flake + ".png",
            .parent = yard, .x = above_its_middle.x, .y = above_its_middle.y});
}

}  // namespace gym
