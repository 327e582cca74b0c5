// The game's pictures, by their paths. Each is read when it is first drawn, or in the background when it stands close to
// the screen, in the resolution that the screen shows. It shares a page with others and leaves memory with that.
#pragma once

#include <string_view>

#include "engine/geometry.hpp"

namespace engine {

class texture;

// A part of a texture that is drawn as one picture. Those of the manifest live as long as the program.
struct texture_region {
    texture* page = nullptr;                // null: see `on_page`
    float u0 = 0, v0 = 0, u1 = 1, v1 = 1;   // on the page; of a frame: on its sheet
    float width = 0, height = 0;            // points
    const texture_region* sheet = nullptr;  // whose frame it is
    bool solid_edge = false;                // no transparent margin: known once it is on a page
    bool repeats = false;                   // may be drawn beyond its edges
    mutable bool seen = false;              // lately; its page watches that
    bool operator==(const texture_region&) const = default;
};

// Null when there is no such picture; that is reported once for each path.
const texture_region* find_picture(std::string_view path);

// A frame of a sheet; `frame` in points from the picture's upper left corner.
texture_region cut(const texture_region& picture, const box& frame);

// Where a picture or a frame lies during this drawing; reads it if need be.
texture_region on_page(const texture_region& picture);

// Has a picture read that may soon come into sight.
void expect(const texture_region& picture);

void tend_pictures();     // called after each drawing
void release_pictures();  // all of them; what is still shown is read anew, best while nobody sees it

// A picture of the manifest on a texture of its own, which repeats it without end.
texture_region repeating(const texture_region& picture);

// Whether a mask shows a point; both in the coordinates of the object that wears it. For touches.
struct mask;
bool shows(const mask& worn, point own);

}  // namespace engine
