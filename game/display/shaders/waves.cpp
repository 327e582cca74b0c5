// Pictures that sway by themselves: glows, flames, water plants, river edges and soap bubbles.
#include <string>

#include "game/display/shaders/effects.hpp"

namespace shaders {

namespace {

// `across` and `down` weigh the two directions; `strength` may use the point t before it is moved.
engine::effect_definition wave(const char* name, const char* across, const char* down, const char* strength) {
    const std::string kernel = std::string(R"(
vec4 kernel(vec2 t) {
    float phase = (time + offset) * speed;
    float reach = amount * )") + strength + R"(;
    t.x += sin(intensity * t.y + phase) * reach * )" + across + R"(;
    t.y += cos(intensity * t.x + phase) * reach * )" + down + R"(;
    return texel(t);
})";
    return {name, {{"amount", 1, {0.25f}}, {"intensity", 1, {1}}, {"speed", 1, {1}}, {"offset"}}, kernel};
}

}  // namespace

engine::effect_definition flag_shader() { return wave("filter.custom.flag_shader", "0.75", "0.10", "1.0"); }
engine::effect_definition flag_shader_h() { return wave("filter.custom.flag_shader_h", "0.10", "0.75", "1.0"); }
engine::effect_definition river_waves() { return wave("filter.custom.river_waves", "0.5", "2.75", "1.0"); }

// The wobble swells and fades, at a time of its own for each `offset`.
engine::effect_definition bubble_shader() {
    return wave("filter.custom.bubble_shader", "1.0", "1.0", "sin(time + offset)");
}

// Only the liquid's upper part moves; its ground stands still.
engine::effect_definition chemistry_water_shader() {
    return wave("filter.custom.chemistry_water_shader", "0.10", "0.75", "(t.y < 0.72 ? min(0.9 - t.y, 0.4) : 0.0)");
}

}  // namespace shaders
