/*
 * Computes a moving value from the time t, the duration d, the start b and the way c. The bouncing
 * curves take small parabolic hops off a finished fall, and a table finds curves by name. The
 * wrappers pass on the value of another curve and call back while it is evaluated, some by
 * comparing it with the value one frame ahead. Those remember what they have seen, so their calls
 * must go forward in time.
 */
#include "game/ui/lib_easings.hpp"

#include <cmath>
#include <utility>
#include <map>
#include <numbers>
#include <span>

namespace lib_easings {

namespace {

constexpr double a_frame = 17;  // ms; how far the wrappers look ahead

float squared(float v) { return v * v; }

// A hop lies between two moments in which the end is touched. Times are parts of the whole.
struct hop {
    float middle, half_time, height;
    // A parabola: zero where |u - middle| equals `half_time`, and `height` in the middle.
    float at(float u) const { return height * (1 - squared((u - middle) / half_time)); }
};

// A fall speeds up until it lands; then the hops follow.
struct bouncing {
    float landing;
    // The span owns nothing, so the hops must outlive this object.
    std::span<const hop> hops;

    float fallen(float u) const { return u < landing ? squared(u / landing) : 1; }
    float hopping(float u) const {
        if (u < landing) return 0;
        // The hops must be in order of time and touch each other, since the first one that hasn't
        // ended is taken. After the last the object lies still.
        for (const auto& hop : hops)
            if (u < hop.middle + hop.half_time) return hop.at(u);
        return 0;
    }
    // The hop is a share of the way: with b = 0 and c = 200, `once` stands at about 195.8 in the
    // middle of its hop.
    float operator()(float t, float d, float b, float c) const { return b + c * (fallen(t / d) - hopping(t / d)); }
};

// The first hop begins at the landing and the last ends at 1. For `twice`, in parts of 110:
// landing at 72, hops from 72 to 96 and from 96 to 110. Changing one number means moving its
// neighbours.
constexpr hop once[] = {{19 / 22.f, 3 / 22.f, 0.02109375f}}, sandwich[] = {{19 / 22.f, 3 / 22.f, 0.140625f}},
              twice[] = {{42 / 55.f, 6 / 55.f, 0.045f}, {103 / 110.f, 7 / 110.f, 0.0153125f}};

// An empty easing can't be called, so the wrappers replace it with even movement.
engine::easing or_linear(engine::easing base) {
    return base ? std::move(base) : engine::easing(engine::easings::linear);
}

using plain = float (*)(float, float, float, float);
const std::map<std::string_view, plain>& curves() {
    using namespace engine::easings;
    static const std::map<std::string_view, plain> all = {
        {"linear", linear},
        {"in_sine", in_sine}, {"out_sine", out_sine}, {"in_out_sine", in_out_sine},
        {"in_quad", in_quad}, {"out_quad", out_quad}, {"in_out_quad", in_out_quad},
        {"in_cubic", in_cubic}, {"out_cubic", out_cubic}, {"in_out_cubic", in_out_cubic},
        {"in_expo", in_expo}, {"out_expo", out_expo}, {"in_out_expo", in_out_expo},
        {"in_back", in_back}, {"out_back", out_back}, {"in_out_back", in_out_back},
        {"in_bounce", in_bounce}, {"out_bounce", out_bounce}, {"in_out_bounce", in_out_bounce},
        {"in_elastic", in_elastic}, {"out_elastic", out_elastic}, {"in_out_elastic", in_out_elastic},
        {"continuous_loop", continuous_loop},
        {"myOutElastic", myOutElastic}, {"myOutBounceOnce", myOutBounceOnce},
        {"myOutBounceTwice", myOutBounceTwice}, {"myOutBounceSandwich", myOutBounceSandwich},
    };
    return all;
}

}  // namespace

// Tells an unknown name from a real "linear", for which `named` gives the same curve.
bool known(std::string_view name) { return curves().contains(name); }

engine::easing named(std::string_view name) {
    auto found = curves().find(name);
    return found == curves().end() ? engine::easings::linear : found->second;
}

float myOutElastic(float t, float d, float b, float c) {
    if (t <= 0) return b;
    // The ends are set exactly: at t = d the wave would still be about 1.6 % of the way off.
    if (t >= d) return b + c;
    const float half_period = 0.3f * d;
    // The swing starts at -c, which cancels the way and so begins at b, then halves with every
    // fifth of the duration.
    return b + c + c * std::exp2(-5 * t / d) * std::sin((t / half_period - 0.5f) * std::numbers::pi_v<float>);
}

float myOutBounceOnce(float t, float d, float b, float c) { return bouncing{8 / 11.f, once}(t, d, b, c); }
float myOutBounceTwice(float t, float d, float b, float c) { return bouncing{36 / 55.f, twice}(t, d, b, c); }
float myOutBounceSandwich(float t, float d, float b, float c) { return bouncing{8 / 11.f, sandwich}(t, d, b, c); }

// The same curves with hops in points.
template <std::size_t N>
static engine::easing with_fixed_hops(float landing, std::array<hop, N> hops) {
    // The lambda keeps its own copy of the hops, and the span inside points into that copy for the
    // length of one call.
    return [=](float t, float d, float b, float c) {
        const bouncing curve{landing, hops};
        // The hop isn't multiplied by c, so it has the same height for a way of 50 or 300, and
        // goes towards smaller values whatever the sign of c.
        return b + c * curve.fallen(t / d) - curve.hopping(t / d);
    };
}

engine::easing myOutBounceOnceFixed(float height) {
    return with_fixed_hops(8 / 11.f, std::array{hop{once[0].middle, once[0].half_time, height}});
}

engine::easing myOutBounceTwiceFixed(float height) {
    return with_fixed_hops(36 / 55.f, std::array{hop{twice[0].middle, twice[0].half_time, height},
                                                 hop{twice[1].middle, twice[1].half_time, height / 2}});
}

engine::easing withCallback(std::function<void()> callback, engine::easing base) {
    base = or_linear(std::move(base));
    return [callback = std::move(callback), base = std::move(base)](float t, float d, float b, float c) mutable {
        const float value = base(t, d, b, c);
        // The end, or a value that will be smaller one frame later, triggers the callback. This
        // presumes a growing value; a shrinking one triggers it at the start. `myOutBounceOnce`
        // over 1100 ms triggers around its landing at 800 ms. The exchange empties the callback
        // before it runs, so it can't run twice.
        if (callback && (t + a_frame >= d || base(t + a_frame, d, b, c) < value)) std::exchange(callback, {})();
        return value;
    };
}

engine::easing withEnterFrame(std::function<void(float)> each_value, engine::easing base) {
    return [each_value = std::move(each_value), base = or_linear(std::move(base))](float t, float d, float b, float c) {
        const float value = base(t, d, b, c);
        // The callback hears the value before the caller gets it, so the object hasn't moved there
        // yet.
        if (each_value) each_value(value);
        return value;
    };
}

engine::easing with_landings(std::function<bool(int)> on_landing, engine::easing base) {
    return [on_landing = std::move(on_landing), base = or_linear(std::move(base)), landings = 0,
            landed = false](float t, float d, float b, float c) mutable {
        const float value = base(t, d, b, c), next = base(t + a_frame, d, b, c);
        // Turning back counts as a landing only for a growing value; otherwise just the end does.
        // With `myOutBounceOnce` over 1100 ms, landing 0 comes near 800 ms and landing 1 from 1083
        // ms.
        if (t + a_frame >= d || (c > 0 && next < value)) {
            // `landed` holds through all the frames of one touch-down, so it counts once. The
            // answer false drops the listener for good.
            if (!landed && on_landing && !on_landing(landings++)) on_landing = {};
            landed = true;
        } else if (c > 0 && value < next) {
            // The object falls again after the top of a hop, so the next touch-down may count.
            landed = false;
        }
        return value;
    };
}

}  // namespace lib_easings
