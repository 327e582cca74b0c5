// The game's effects by name: rooms, heroes and minigames play, move, stop and destroy them with one set of options.
// An effect's emitter and types are built by its first call and live until a call with `destroy`.
#pragma once

#include <string_view>

#include "game/frame/services/particles.hpp"


namespace lib_particles {

using services::preset_options;

// The effect's emitter: where it stands on the screen; null after a destroy, or when there is none to stop.
engine::display_object* preset(std::string_view name, const preset_options& options = {});

// Of its n-th type, in particles per second; of a burst: how many.
void change_emission_rate(std::string_view name, int n, double rate);

}  // namespace lib_particles
