/*
 * Turns a finger's path into a row of stamps: way_ picks their places and directions, stamp paints
 * them into the given group.
 */
#include "game/minigames/drawing/brush.hpp"

#include "game/frame/dirs_def.hpp"

using engine::point;

namespace drawing {

void brush::stamp_segment(engine::group& on, point to) {
    way_.follow(to, size, [&](point at, float direction) { stamp(on, at, direction); });
}

void brush::lift(engine::group& on, point from) {
    way_.lift(from, size, [&](point at, float direction) { stamp(on, at, direction); });
}

void brush::stamp(engine::group& on, point at, float direction) const {
    const auto add = [&](float side) {
        auto& made = on.add<engine::image>(dirs_def::mg_painting + "circle_mask.png", size, size);
        paint.fill(made);
        made.x = side * at.x, made.y = at.y;
        // Mirroring turns the other way: a stamp at (40, 10) turned by -30 has its twin at (-40,
        // 10), turned by 30.
        made.rotation = -side * direction;
    };
    add(1);
    if (is_double) add(-1);
}

}  // namespace drawing
