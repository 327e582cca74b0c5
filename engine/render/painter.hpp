// What draw() gets: it gathers quads and triangles and hands them to the graphics card in as few calls as their order allows.
// Coordinates are those of the object being drawn; its place on screen, alpha, clips and masks are applied here.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>

#include "engine/display/display_object.hpp"
#include "engine/display/effect.hpp"
#include "engine/render/textures.hpp"

namespace engine {

struct mesh_vertex {
    float x, y, u, v;  // u, v: 0 to 1 across the picture
};

struct paint {
    colour tint = {};
    blend_mode blend = blend_mode::normal;
    const engine::effect* effect = nullptr;
};

class painter {
public:
    // Draws an object inside the one being drawn: with its own transform, alpha and mask, unless it is invisible.
    void draw(display_object& object);

    // A region of null is a plain colour.
    void quad(const texture_region* region, const box& place, const paint& with);
    void triangles(const texture_region* region, std::span<const mesh_vertex> vertices,
                   std::span<const std::uint16_t> indices, const paint& with);

    // Everything drawn until the matching `unclip` shows only inside the box, however it is turned.
    void clip(const box& own);
    void unclip();

    const transform& place() const { return place_; }  // own coordinates to pixels
    float pixels_per_point() const;                    // as large as the object being drawn appears

private:
    transform place_;
    float alpha_ = 1;
};

}  // namespace engine
