/*
 * Calls each listed function for its effect's definition and hands that to the engine; a new
 * effect has to join the list.
 */
#include "game/display/shaders/preload_shaders.hpp"

#include "game/display/shaders/effects.hpp"

namespace preload_shaders {

void load() {
    using namespace shaders;
    for (const auto make : {flag_shader, flag_shader_h, river_waves, grayscale, pale, gradient_fill, ball, disco,
                            hue_overlay, hue_brightness, chemistry_water_shader, outline, bubble_shader})
        engine::define_effect(make());
}

}  // namespace preload_shaders
