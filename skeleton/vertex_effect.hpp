// Moves every vertex of a figure as it is drawn: a trembling, a whirl.
// An effect is set on a skeleton's picture and may serve several.
#pragma once

#include <functional>

#include "skeleton/skeleton_clipping.hpp"

namespace skeletal {

class vertex_effect {
public:
    virtual ~vertex_effect() = default;
    virtual void begin(const skeleton&) {}
    virtual void transform(vertex& each) = 0;
    virtual void end() {}
};

class jitter_effect : public vertex_effect {
public:
    using random_between = std::function<float(float low, float high)>;
    jitter_effect(float x, float y, random_between random) : x(x), y(y), random_(std::move(random)) {}

    float x, y;  // as far as this to each side
    void transform(vertex& each) override { each.place += vec2{random_(-x, x), random_(-y, y)}; }

private:
    random_between random_;
};

// Turns what lies inside a circle, the more the nearer to its centre.
class swirl_effect : public vertex_effect {
public:
    explicit swirl_effect(float radius, std::function<float(float)> easing = [](float share) { return share * share; })
        : radius(radius), easing_(std::move(easing)) {}

    float radius, angle = 0;
    vec2 centre;  // from the skeleton's place

    void begin(const skeleton& of) override { middle_ = centre + vec2{of.x, of.y}; }
    void transform(vertex& each) override {
        vec2 way = each.place - middle_;
        float share = 1 - length(way) / radius;
        if (share > 0) each.place = middle_ + turned(way, angle * easing_(share));
    }

private:
    std::function<float(float)> easing_;
    vec2 middle_;
};

}  // namespace skeletal
