#include "engine/display/mesh.hpp"

#include "engine/render/painter.hpp"

namespace engine {

mesh::mesh(std::string_view picture) : region_(find_picture(picture)) {}

box mesh::bounds() const {
    if (vertices.empty()) return {};
    box all = {vertices[0].x, vertices[0].y, vertices[0].x, vertices[0].y};
    for (const auto& corner : vertices) all.include({corner.x, corner.y});
    return all;
}

void mesh::draw(painter& to) {
    if (region_) to.draw(region_, triangles{vertices, indices}, {tint, blend, &effect});
}

}  // namespace engine
