// What draw() gets: it turns pictures and triangles into pixels of a surface.
// Coordinates are those of the object being drawn; its place on screen, alpha, clips and masks are applied here.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/display/display_object.hpp"
#include "engine/render/batch.hpp"

namespace engine {

struct triangles {
    std::span<const mesh_vertex> vertices;
    std::span<const std::uint16_t> indices;
    std::span<const colour> tints = {};  // one for each vertex, on top of the paint's
    int rim = 0;                         // so many at the beginning go once around the edge: a solid one is smoothed
};

struct paint {
    colour tint = {};
    blend_mode blend = blend_mode::normal;
    const engine::effect* effect = nullptr;
};

class painter {
public:
    // `place` leads from the coordinates of what is drawn first to the pixels of the surface.
    painter(const surface& target, const transform& place, bool still = true);

    const bool still;  // one picture that stands for itself, and not the next of many on screen

    // Draws an object inside the one being drawn: with its own transform, alpha and mask, unless it is invisible.
    void draw(display_object& object);

    // Without a picture these are drawn in the plain tint.
    void draw(const texture_region* picture, const box& place, const paint& with);
    void draw(const texture_region* picture, const triangles& shape, const paint& with);

    // What follows shows only inside the box, however it is turned, until `unclip`.
    void clip(const box& own);
    void unclip();

    const transform& place() const { return place_; }  // own coordinates to pixels
    float pixels_per_point() const;                    // as large as the object being drawn appears
    bool sees(const box& own) const { return in_sight(place_(own), nullptr); }

private:
    bool in_sight(const box& pixels, const texture_region* picture) const;
    const texture_region& located(const texture_region* picture);
    void choose_look(const texture_region& picture, const paint& with);
    void cover_with(const texture_region& picture, const transform& unit_to_pixels);

    struct surroundings {
        std::array<std::int16_t, 4> window;
        std::int16_t cover;
    };
    batch batch_;
    transform place_;
    float alpha_ = 1;
    surroundings inside_;                 // of the clips and masks around
    std::vector<surroundings> outside_;   // of each of them, outermost first

    texture_region located_;              // what `located` has just read, or a frame

    // Of what was drawn last; without a page when anything else about its look has changed.
    texture* page_ = nullptr;
    blend_mode blend_ = blend_mode::normal;
};

}  // namespace engine
