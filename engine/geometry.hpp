// Points, boxes, colours and affine transforms; y grows downwards and angles turn clockwise, in degrees.
// Content coordinates: 480 x 320 points in the middle of the screen, origin at their upper left corner.
#pragma once

#include <algorithm>
#include <limits>
#include <span>

namespace engine {

struct point {
    float x = 0, y = 0;
    friend bool operator==(const point&, const point&) = default;
};

struct box {
    float x_min = 0, y_min = 0, x_max = 0, y_max = 0;

    float width() const { return x_max - x_min; }
    float height() const { return y_max - y_min; }
    point centre() const { return {(x_min + x_max) / 2, (y_min + y_max) / 2}; }
    bool empty() const { return x_max <= x_min || y_max <= y_min; }
    bool contains(point p) const { return p.x >= x_min && p.x <= x_max && p.y >= y_min && p.y <= y_max; }
    bool touches(const box& o) const {
        return x_min <= o.x_max && o.x_min <= x_max && y_min <= o.y_max && o.y_min <= y_max;
    }
    void include(point p) {
        x_min = std::min(x_min, p.x), y_min = std::min(y_min, p.y);
        x_max = std::max(x_max, p.x), y_max = std::max(y_max, p.y);
    }
    friend bool operator==(const box&, const box&) = default;
};

// Holds nothing, and takes the shape of what it is made to include.
constexpr box nowhere{std::numeric_limits<float>::infinity(), std::numeric_limits<float>::infinity(),
                      -std::numeric_limits<float>::infinity(), -std::numeric_limits<float>::infinity()};

bool holds(std::span<const point> outline, point p);

// Parts run from 0 to 1; not premultiplied.
struct colour {
    float r = 1, g = 1, b = 1, a = 1;
    friend bool operator==(const colour&, const colour&) = default;
};

// A corner of a triangle, and the place on its picture: u and v from 0 to 1.
struct mesh_vertex {
    float x, y, u, v;
};

// x' = a x + c y + tx, y' = b x + d y + ty
struct transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    point operator()(point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    transform operator*(const transform& inner) const {
        return {a * inner.a + c * inner.b,         b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,         b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx,  b * inner.tx + d * inner.ty + ty};
    }
    float determinant() const { return a * d - b * c; }
    transform inverse() const;  // of a flat transform (scale 0): one that maps everything to its origin
    box operator()(const box& b) const;
    friend bool operator==(const transform&, const transform&) = default;
};

transform placed(float x, float y, float rotation, float x_scale, float y_scale);

}  // namespace engine
