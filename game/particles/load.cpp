/*
 * Hooks the effects into the services that other code calls, then empties the engine and starts
 * its update.
 */
#include "game/particles/load.hpp"

#include "game/particles/lib_kardon_particles.hpp"
#include "game/particles/lib_particles.hpp"
#include "game/particles/lib_pyrrix.hpp"

void particles::load() {
    services::lib_particles.preset = lib_particles::preset;
    services::lib_particles.new_emitter = lib_kardon_particles::new_emitter;
    // Goes first, because it stops the update.
    lib_pyrrix::CleanUp();
    lib_pyrrix::StartAutoUpdate();
}
