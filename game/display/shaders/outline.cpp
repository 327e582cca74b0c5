// A white outline and a soft shadow below it, for snapshots with some room around their picture.
#include "game/display/shaders/effects.hpp"

namespace shaders {

// outline: its width. shadow: its length, and an offset that is added to it. size: the picture's width and height.
// params: whether holes are outlined inside too (not 0), and the steps in which their edge is looked for.
engine::effect_definition outline() {
    return {"filter.custom.outline", {{"outline", 4}, {"shadow", 4}, {"size", 4}, {"params", 4}}, R"(
const float pi = 3.14159265359;

bool opaque_towards(vec2 t, vec2 direction) {
    vec2 stride = direction * max(params.y, 0.25) / size.xy;
    for (t += stride; t.x > 0.0 && t.y > 0.0 && t.x < 1.0 && t.y < 1.0; t += stride)
        if (texel(t).a > 0.998) return true;
    return false;
}

float widest_alpha(vec2 centre) {
    float widest = 0.0;
    for (int i = 1; i <= 32; ++i) {
        float angle = float(i) * pi / 16.0;
        widest = max(widest, texel(centre + outline.x / size.xy * vec2(cos(angle), sin(angle))).a);
    }
    return widest;
}

vec4 kernel(vec2 t) {
    vec4 c = texel(t);
    vec4 around = vec4(0.0);
    bool in_hole = params.x == 0.0 && opaque_towards(t, vec2(-1.0, 0.0)) && opaque_towards(t, vec2(1.0, 0.0)) &&
                   opaque_towards(t, vec2(0.0, -1.0)) && opaque_towards(t, vec2(0.0, 1.0));
    if (!in_hole && c.a < 1.0) {
        if (outline.x > 0.0) around = vec4(widest_alpha(t));
        if (around.a < 1.0) around.a += 0.25 * widest_alpha(t - vec2(0.0, (shadow.x + shadow.y) / size.y));
    }
    return around * (1.0 - c.a) + c * c.a;
})"};
}

}  // namespace shaders
