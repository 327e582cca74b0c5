/*
 * Shows a picture on triangles, three indices each, which must all be valid places in vertices.
 * Bounds and hits come from the corners alone, so they work even when the picture wasn't found and
 * nothing is drawn.
 */
#include "engine/display/mesh.hpp"

#include <array>

#include "engine/render/painter.hpp"

namespace engine {

mesh::mesh(std::string_view picture) : region_(find_picture(picture)) {}

box mesh::bounds() const {
    if (vertices.empty()) return {};
    // Starting from the first corner keeps the origin out when the mesh lies elsewhere.
    box all = {vertices[0].x, vertices[0].y, vertices[0].x, vertices[0].y};
    for (const auto& corner : vertices) all.include({corner.x, corner.y});
    return all;
}

bool mesh::hit(point own) const {
    // One or two indices left over at the end make no triangle and are passed over.
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const auto corner = [&](std::size_t n) { return point{vertices[indices[i + n]].x, vertices[indices[i + n]].y}; };
        if (holds(std::array{corner(0), corner(1), corner(2)}, own)) return true;
    }
    return false;
}

void mesh::draw(painter& to) {
    if (region_) to.draw(region_, triangles{vertices, indices}, {tint, blend, &effect});
}

}  // namespace engine
