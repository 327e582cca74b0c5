/*
 * Draws each outline the physics world reports as a thin red polyline, but only while the shared
 * switch is on.
 */
#include "engine/display/physics_outlines.hpp"

#include "engine/display/shapes.hpp"

void engine::physics_outlines::draw(painter& to) {
    if (!drawn) return;
    for (std::vector<point> corners : world_.outlines()) {
        // Repeating the first corner closes the outline; going on to corner size / 2 adds the
        // spoke, so four corners run 0 1 2 3 0 2.
        if (corners.size() > 2) corners.insert(corners.end(), {corners.front(), corners[corners.size() / 2]});  // and across
        polyline line(std::move(corners));
        line.stroke = {1, 0, 0};
        line.draw(to);
    }
}
