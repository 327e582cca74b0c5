// Effects that change each pixel's colour by itself.
#include "game/display/shaders/effects.hpp"

namespace shaders {

using engine::effect_definition;

// Brighter than the plain luminance: what is switched off looks pale, not gloomy.
effect_definition grayscale() {
    return {"filter.custom.grayscale", {}, R"(
vec4 kernel(vec2 t) {
    vec4 c = texel(t);
    return vec4(vec3(1.5 * dot(c.rgb, vec3(0.2126, 0.7152, 0.0722))), c.a);
})"};
}

// What is still locked: half-way to cream.
effect_definition pale() {
    return {"filter.custom.pale", {{"amount", 1, {0.5f}}}, R"(
vec4 kernel(vec2 t) {
    vec4 c = texel(t);
    return mix(c, vec4(1.0, 0.945, 0.84, 1.0) * c.a, amount);
})"};
}

effect_definition hue_overlay() {
    return {"filter.custom.hue_overlay", {{"color", 3}, {"intensity", 1, {0.5f}}}, R"(
vec4 kernel(vec2 t) {
    vec4 c = texel(t);
    float luminance = 1.5 * dot(c.rgb, vec3(0.2126, 0.7152, 0.0722));
    return mix(c, vec4(1.11 * luminance * color, c.a), intensity);
})"};
}

// `angle` turns the hue backwards, in degrees; `intensity` is added to red, green and blue.
effect_definition hue_brightness() {
    return {"filter.custom.hue_brightness", {{"angle"}, {"intensity"}}, R"(
vec3 to_hsv(vec3 c) {
    vec4 p = mix(vec4(c.bg, -1.0, 2.0 / 3.0), vec4(c.gb, 0.0, -1.0 / 3.0), step(c.b, c.g));
    vec4 q = mix(vec4(p.xyw, c.r), vec4(c.r, p.yzx), step(p.x, c.r));
    float chroma = q.x - min(q.w, q.y);
    return vec3(abs(q.z + (q.w - q.y) / (6.0 * chroma + 1e-10)), chroma / (q.x + 1e-10), q.x);
}
vec3 to_rgb(vec3 hsv) {
    vec3 p = abs(fract(hsv.xxx + vec3(0.0, 2.0 / 3.0, 1.0 / 3.0)) * 6.0 - 3.0);
    return hsv.z * mix(vec3(1.0), clamp(p - 1.0, 0.0, 1.0), hsv.y);
}
vec4 kernel(vec2 t) {
    vec4 c = texel(t);
    if (c.a == 0.0) return c;
    vec3 hsv = to_hsv(c.rgb / c.a);
    hsv.x -= angle / 360.0;
    return vec4((to_rgb(hsv) + intensity) * c.a, c.a);
})"};
}

// From `color2` at the top to `color1` at the bottom, turned by `rotation` in radians.
effect_definition gradient_fill() {
    return {"filter.custom.gradient_fill", {{"color1", 4}, {"color2", 4}, {"rotation"}}, R"(
vec4 kernel(vec2 t) {
    vec2 d = t - 0.5;
    float down = d.y * cos(rotation) - d.x * sin(rotation) + 0.5;
    return texel(t) * (down * color1 + (1.0 - down) * color2);
})"};
}

}  // namespace shaders
