// Drawn shapes: circles, rounded rectangles, polygons and lines, with a fill and a stroke, smooth at their edges.
// For pictures use `image`; shapes are for what is computed, measured or touched.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/display/picture.hpp"

namespace engine {

class shape : public display_object {
public:
    colour fill, stroke;
    std::optional<gradient> gradient_fill;  // multiplies `fill`
    float stroke_width = 0;                 // half of it lies outside the outline
    blend_mode blend = blend_mode::normal;
    engine::effect effect;

    void set_anchor(float x, float y);      // this point of it, in parts of its size, then lies where its middle was
    box bounds() const override;            // without the stroke
    bool hit(point own) const override;     // inside the outline; a line: on its stroke
    void draw(painter& to) override;
    const char* kind() const override { return "shape"; }

protected:
    shape(std::vector<point> outline, bool closed);
    void draw_stroke(painter& to) const;

    std::vector<point> outline_;
    bool closed_;
    std::vector<std::uint16_t> inside_;     // triangles between the points of the outline
};

struct circle : shape {
    explicit circle(float radius);
};
struct rounded_rectangle : shape {
    rounded_rectangle(float width, float height, float radius);
};
struct polygon : shape {
    explicit polygon(std::vector<point> corners);
};
struct polyline : shape {  // its stroke is 1 wide at first
    explicit polyline(std::vector<point> points);
    void append(point next);
};

}  // namespace engine
