// Emitters that run by themselves once they are made, as a particle designer's description says: falling snow, the
// splash of a bubble. They own their particles and draw them in one go.
#pragma once

#include "game/frame/services/particles.hpp"


namespace lib_kardon_particles {

// Null when the description or the picture is missing.
engine::display_object* new_emitter(const services::emitter_options& options);

}  // namespace lib_kardon_particles
