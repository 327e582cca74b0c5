/*
 * Makes a self-running emitter from a description file and a picture, with the caller's duration,
 * scale and place laid over what the file says.
 */
#include "game/particles/lib_kardon_particles.hpp"

#include "engine/files.hpp"
#include "engine/stage.hpp"
#include "game/particles/native_emitter.hpp"

engine::display_object* lib_kardon_particles::new_emitter(const services::emitter_options& options) {
    if (options.file.empty() || options.image.empty()) return nullptr;
    const engine::json& file = engine::files::data(options.file);  // reports a file that is missing or broken
    if (!file.is_object()) return nullptr;
    emitter_description description;
    record::read(description, file);
    // The caller gives ms, the description wants seconds: 2500 becomes 2.5.
    if (options.duration) description.duration = float(*options.duration / 1000);
    // Must precede the making, which takes the scaled description.
    description.scale(options.scale);
    auto& made = engine::create<native_emitter>(description, options.image);
    made.x = options.x, made.y = options.y;
    if (options.parent) options.parent->insert(made);
    if (options.absolute) made.drawn_in = options.parent;
    return &made;
}
