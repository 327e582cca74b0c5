// Pictures seen as the surface of a turning sphere.
#include "game/display/shaders/effects.hpp"

namespace shaders {

// Turns by half a picture a second while `is_on` is 1; `offset` is the time that it has stood still, or its place.
engine::effect_definition ball() {
    return {"filter.custom.ball", {{"offset"}, {"is_on", 1, {1}}}, R"(
vec4 kernel(vec2 t) {
    vec2 q = 2.0 * t - 1.0;
    float d = length(q);
    if (d < 1.0) {
        float r = atan(d, sqrt(1.0 - d * d)) / 3.14159265359;
        float angle = atan(q.y, q.x);
        t = vec2(r * cos(angle) * 0.9, r * sin(angle) * 1.9) + 0.5;
    }
    t.x += (is_on == 1.0 ? time - offset : offset) * 0.5;
    return texel(fract(t));
})"};
}

// Spots of light that wander over the walls of a room, as a mirror ball throws them.
engine::effect_definition disco() {
    return {"filter.custom.disco", {}, R"(
vec4 kernel(vec2 t) {
    vec2 q = vec2(2.0 * t.x - 1.0, 2.0 * t.y * 0.25 - 0.7);
    float d = length(q);
    float r = atan(d, sqrt(d * d + 2.0)) / 3.14159265359 * 3.0;
    float angle = atan(q.y, q.x);
    vec2 u = vec2(r * cos(angle) + 0.5, (r * sin(angle) + 0.35) / 0.25);
    return texel(vec2(fract(u.x - time * 0.07), u.y));
})"};
}

}  // namespace shaders
