// Drawn shapes: circles, rounded rectangles, polygons and lines, with a fill and a stroke, smooth at their edges.
// For pictures use `image`; shapes are for what is computed, measured or touched.
#pragma once

#include <vector>

#include "engine/display/display_object.hpp"

namespace engine {

class shape : public display_object {
public:
    colour fill, stroke;
    float stroke_width = 0;
    blend_mode blend = blend_mode::normal;

    box bounds() const override;
    bool hit(point own) const override;  // inside the outline; a line: on its stroke
    void draw(painter& to) override;
    const char* kind() const override { return "shape"; }

protected:
    shape(std::vector<point> outline, bool closed) : outline_(std::move(outline)), closed_(closed) {}
    std::vector<point> outline_;
    bool closed_;
};

struct circle : shape { explicit circle(float radius); };
struct rounded_rectangle : shape { rounded_rectangle(float width, float height, float radius); };
struct polygon : shape { explicit polygon(std::vector<point> corners); };
struct polyline : shape {
    explicit polyline(std::vector<point> points);
    void append(point next);
};

}  // namespace engine
