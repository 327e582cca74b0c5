// Particle presets of things and small games. A preset has one emitter for the whole game: who is destroyed takes it
// along, and the next use builds it again.
#pragma once

#include <string_view>

#include "engine/stage.hpp"
#include "game/frame/services/particles.hpp"


inline void play_effect(std::string_view preset, engine::group& in, engine::point at = {}, int id = 0) {
    services::lib_particles.preset(
        preset, services::preset_options{.play = true, .x = at.x, .y = at.y, .group = in, .id = id});
}

// Above everything else, at a content point; also when another use has taken the emitter somewhere.
inline void play_effect(std::string_view preset, engine::point at) {
    play_effect(preset, engine::stage(), at);
}

inline void end_effect(std::string_view preset, int id = 0) {
    services::lib_particles.preset(preset, services::preset_options{.destroy = true, .id = id});
}

// Of an effect that others play as well, such as stars: only what plays in there.
inline void end_effect(std::string_view preset, engine::group& in) {
    services::lib_particles.preset(preset, services::preset_options{.destroy = true, .group = in});
}

// A puff in which something changes.
inline void smoke(engine::group& in, engine::point at) {
    for (int id = 1; id <= 5; ++id)
        services::lib_particles.preset(
            "flower_change_particles",
            services::preset_options{.play = true, .one_shot = true, .x = at.x, .y = at.y, .group = in, .id = id});
}

inline void end_smoke() {
    for (int id = 1; id <= 5; ++id) end_effect("flower_change_particles", id);
}
