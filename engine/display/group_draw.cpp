/*
 * Draws a group's children in order, later ones over earlier ones, inside its clip box if it has
 * one.
 */
#include "engine/display/display_object.hpp"
#include "engine/render/painter.hpp"

namespace engine {

void group::draw(painter& to) {
    if (clip_size) to.clip({-clip_size->x / 2, -clip_size->y / 2, clip_size->x / 2, clip_size->y / 2});
    for (const auto& child : children_) to.draw(*child);
    if (clip_size) to.unclip();
}

}  // namespace engine
