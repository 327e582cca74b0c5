/*
 * Computes the value at time `t` of a transition that lasts `d`, starts at `b` and changes by `c`;
 * from 100 to 40, `c` is -60. `part` turns the time into a fraction, a curve bends it, and `in`,
 * `out` and `in_out` run that curve forwards, mirrored, or one after the other in halves. A curve
 * has to give 0 at 0 and 1 at 1, or the transition would jump at its ends or in the middle.
 */
#include "engine/easing.hpp"

#include <cmath>
#include <numbers>

namespace engine::easings {

namespace {
constexpr float pi = std::numbers::pi_v<float>;

// Each curve is written once, as its way in: from 0 to 1 while `u` goes from 0 to 1.
using curve = float (*)(float u);

float sine(float u) { return 1 - std::cos(u * pi / 2); }
float quad(float u) { return u * u; }
float cubic(float u) { return u * u * u; }
float quart(float u) { return u * u * u * u; }
// The power alone would start at about 0.001 instead of 0.
float expo(float u) { return u <= 0 ? 0 : std::exp2(10 * (u - 1)); }
// Negative until `u` is about 0.63 and about -0.1 at its lowest, so it backs off first; `out_back`
// mirrors this into an overshoot.
float back(float u) { return u * u * (2.70158f * u - 1.70158f); }
float elastic(float u) {
    constexpr float period = 0.3f;
    if (u <= 0 || u >= 1) return u <= 0 ? 0 : 1;
    // A wave whose height doubles with each tenth of the time. At 1 the sine is that of -pi/2,
    // which makes the end 1.
    return -std::exp2(10 * (u - 1)) * std::sin((u - 1 - period / 4) * 2 * pi / period);
}
float bounce(float u) {
    float landing = 1 - u;  // seen from the end: a ball drops and hops three times
    if (landing < 1 / 2.75f) return 1 - 7.5625f * landing * landing;
    // `landing` is counted from the middle of its hop, where the height is the constant: `u` = 0.5
    // gives 0.25 - 0.0156, about 0.234.
    if (landing < 2 / 2.75f) return landing -= 1.5f / 2.75f, 0.25f - 7.5625f * landing * landing;
    if (landing < 2.5f / 2.75f) return landing -= 2.25f / 2.75f, 0.0625f - 7.5625f * landing * landing;
    return landing -= 2.625f / 2.75f, 0.015625f - 7.5625f * landing * landing;
}

// Without a duration the transition is at its end. Time beyond `d` isn't held back, so the result
// may pass 1.
float part(float t, float d) { return d > 0 ? t / d : 1; }

float in(curve way, float t, float d, float b, float c) { return b + c * way(part(t, d)); }
float out(curve way, float t, float d, float b, float c) { return b + c * (1 - way(1 - part(t, d))); }
float in_out(curve way, float t, float d, float b, float c) {
    const float u = 2 * part(t, d);
    return b + c / 2 * (u < 1 ? way(u) : 2 - way(2 - u));
}
}  // namespace

float linear(float t, float d, float b, float c) { return b + c * part(t, d); }
float in_sine(float t, float d, float b, float c) { return in(sine, t, d, b, c); }
float out_sine(float t, float d, float b, float c) { return out(sine, t, d, b, c); }
float in_out_sine(float t, float d, float b, float c) { return in_out(sine, t, d, b, c); }
float in_quad(float t, float d, float b, float c) { return in(quad, t, d, b, c); }
float out_quad(float t, float d, float b, float c) { return out(quad, t, d, b, c); }
float in_out_quad(float t, float d, float b, float c) { return in_out(quad, t, d, b, c); }
float in_cubic(float t, float d, float b, float c) { return in(cubic, t, d, b, c); }
float out_cubic(float t, float d, float b, float c) { return out(cubic, t, d, b, c); }
float in_out_cubic(float t, float d, float b, float c) { return in_out(cubic, t, d, b, c); }
float in_quart(float t, float d, float b, float c) { return in(quart, t, d, b, c); }
float out_quart(float t, float d, float b, float c) { return out(quart, t, d, b, c); }
float in_expo(float t, float d, float b, float c) { return in(expo, t, d, b, c); }
float out_expo(float t, float d, float b, float c) { return out(expo, t, d, b, c); }
float in_out_expo(float t, float d, float b, float c) { return in_out(expo, t, d, b, c); }
float in_back(float t, float d, float b, float c) { return in(back, t, d, b, c); }
float out_back(float t, float d, float b, float c) { return out(back, t, d, b, c); }
float in_out_back(float t, float d, float b, float c) { return in_out(back, t, d, b, c); }
float in_bounce(float t, float d, float b, float c) { return in(bounce, t, d, b, c); }
float out_bounce(float t, float d, float b, float c) { return out(bounce, t, d, b, c); }
float in_out_bounce(float t, float d, float b, float c) { return in_out(bounce, t, d, b, c); }
float in_elastic(float t, float d, float b, float c) { return in(elastic, t, d, b, c); }
float out_elastic(float t, float d, float b, float c) { return out(elastic, t, d, b, c); }
float in_out_elastic(float t, float d, float b, float c) { return in_out(elastic, t, d, b, c); }

// Reaches `b + c` at half time and is back at `b` at the end, so without a duration it answers
// `b`, not `b + c`.
float continuous_loop(float t, float d, float b, float c) { return b + c / 2 * (1 - std::cos(2 * pi * part(t, d))); }

}  // namespace engine::easings
