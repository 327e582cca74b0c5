// The game's effects by the files that hold them: colours, the outline, waves and spheres.
#pragma once

#include "engine/display/effect.hpp"

namespace shaders {

engine::effect_definition grayscale();
engine::effect_definition pale();
engine::effect_definition hue_overlay();
engine::effect_definition hue_brightness();
engine::effect_definition gradient_fill();

engine::effect_definition outline();

engine::effect_definition flag_shader();
engine::effect_definition flag_shader_h();
engine::effect_definition river_waves();
engine::effect_definition bubble_shader();
engine::effect_definition chemistry_water_shader();

engine::effect_definition ball();
engine::effect_definition disco();

}  // namespace shaders
