// Indexed triangles over one picture, with vertices that may change every frame; one draw call however many they are.
// Confetti, skeletons and particles draw through it.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/display/picture.hpp"

namespace engine {

class mesh : public display_object {
public:
    using vertex = mesh_vertex;
    explicit mesh(std::string_view picture);

    std::vector<vertex> vertices;
    std::vector<std::uint16_t> indices;
    colour tint;
    blend_mode blend = blend_mode::normal;
    engine::effect effect;

    box bounds() const override;
    bool hit(point own) const override;    // a triangle, not the space between them
    void draw(painter& to) override;
    const char* kind() const override { return "mesh"; }

private:
    const texture_region* region_;
};

}  // namespace engine
