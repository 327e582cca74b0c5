// What a slot can hold: a picture on a rectangle or a mesh, or an invisible outline, path or point.
// All kinds share one form, so that a copy with another colour is cheap and still follows the clips of the original.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "skeleton/atlas.hpp"

namespace skeletal {

// The part of a vertex that one bone carries.
struct influence {
    int bone;
    vec2 place;  // in the bone's own coordinates
    float weight;
};

// Clips that bend an attachment name its outline: attachments with the same outline object bend together.
struct outline {
    std::vector<vec2> points;                // in the coordinates of the slot's bone; empty when weighted
    std::vector<influence> influences;       // of all vertices, one after the other
    std::vector<std::uint16_t> bones;        // how many influences each vertex has
    std::vector<vec2> image;                 // a mesh's places on its image, 0 to 1 and downwards
    std::vector<std::uint16_t> triangles;

    bool weighted() const { return !bones.empty(); }
    std::size_t size() const { return weighted() ? bones.size() : points.size(); }
    std::size_t bendable() const { return weighted() ? influences.size() : points.size(); }
};

struct attachment {
    enum class kind { region, mesh, bounding_box, path, point, clipping };

    std::string name;
    kind type = kind::region;
    colour tint;
    // Of a region: its corners from the upper left downwards and round.
    std::shared_ptr<const struct outline> outline;

    std::shared_ptr<const atlas_page> page;  // region, mesh: the picture
    std::vector<vec2> on_page;               // and the place of each vertex on it

    bool closed = false, constant_speed = true;  // path
    std::vector<float> lengths;                  // path: from its start to the end of each curve, at rest
    float rotation = 0;                          // point
    int end_slot = -1;                           // clipping: the last slot that is clipped; behind all slots: no end

    bool drawn() const { return type == kind::region || type == kind::mesh; }
};

}  // namespace skeletal
