// The plane that skeletons live in: y grows upwards, angles turn counterclockwise, in degrees.
// A transform is written as its two axes and its origin, so that formulas read like the drawing they stand for.
#pragma once

#include <cmath>
#include <numbers>

namespace skeletal {

struct vec2 {
    float x = 0, y = 0;

    friend vec2 operator+(vec2 a, vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend vec2 operator-(vec2 a, vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend vec2 operator*(vec2 a, float s) { return {a.x * s, a.y * s}; }
    vec2& operator+=(vec2 o) { return *this = *this + o; }
    friend bool operator==(vec2, vec2) = default;
};

struct colour {
    float r = 1, g = 1, b = 1, a = 1;

    friend colour operator*(const colour& x, const colour& y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
    friend bool operator==(const colour&, const colour&) = default;
};

constexpr float radians = std::numbers::pi_v<float> / 180;

inline float dot(vec2 a, vec2 b) { return a.x * b.x + a.y * b.y; }
inline float cross(vec2 a, vec2 b) { return a.x * b.y - a.y * b.x; }
inline float length(vec2 v) { return std::sqrt(dot(v, v)); }
inline vec2 left_of(vec2 v) { return {-v.y, v.x}; }  // turned by 90 degrees
inline vec2 mix(vec2 a, vec2 b, float share) { return a + (b - a) * share; }
inline vec2 direction(float degrees) { return {std::cos(degrees * radians), std::sin(degrees * radians)}; }
inline vec2 turned(vec2 v, float degrees) {
    vec2 to = direction(degrees);
    return to * v.x + left_of(to) * v.y;
}
inline float angle(vec2 v) { return std::atan2(v.y, v.x) / radians; }
inline float shorter_way(float degrees) { return std::remainder(degrees, 360.f); }  // the same turn, at most 180

struct transform {
    vec2 x_axis{1, 0}, y_axis{0, 1}, origin;

    vec2 turn(vec2 v) const { return x_axis * v.x + y_axis * v.y; }  // a direction: without the origin
    vec2 operator()(vec2 p) const { return turn(p) + origin; }
    transform operator*(const transform& inner) const {
        return {turn(inner.x_axis), turn(inner.y_axis), (*this)(inner.origin)};
    }
    float determinant() const { return cross(x_axis, y_axis); }
    bool mirrored() const { return determinant() < 0; }

    // The inverse of `turn`. What a flat transform can't give back is 0.
    vec2 turn_back(vec2 v) const {
        float area = determinant();
        return area == 0 ? vec2{} : vec2{cross(v, y_axis) / area, cross(x_axis, v) / area};
    }
    vec2 inverse(vec2 p) const { return turn_back(p - origin); }
};

}  // namespace skeletal
