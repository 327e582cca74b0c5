// What a world of physics works with, drawn over its pictures for developers: bodies, walls, and which way a body is turned.
#pragma once

#include "engine/display/display_object.hpp"
#include "engine/physics.hpp"

namespace engine {

class physics_outlines : public display_object {
public:
    static inline bool drawn = false;                  // in every world

    explicit physics_outlines(const physics_world& world) : world_(world) {}
    box bounds() const override { return {}; }         // nothing there can be touched
    void draw(painter& to) override;
    const char* kind() const override { return "physics_outlines"; }

private:
    const physics_world& world_;
};

}  // namespace engine
