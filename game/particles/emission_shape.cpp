/*
 * Finds places on a chain of segments by adding them up from the emitter's middle, for starting
 * particles and for drawing the chain.
 */
#include "game/particles/emission_shape.hpp"

#include "engine/clock.hpp"
#include "game/frame/heading.hpp"

// With 0 it is the origin, so end_of(i) is also where segment i begins.
engine::point emission_shape::end_of(std::size_t count) const {
    engine::point end;
    for (std::size_t i = 0; i < count; ++i) {
        const engine::point way = heading(segments[i].angle);
        end.x += way.x * segments[i].length, end.y += way.y * segments[i].length;
    }
    return end;
}

emission_shape::start emission_shape::any() const {
    // Each segment is equally likely, however long it is. There must be at least one.
    const auto chosen = std::size_t(engine::random_int(0, int(segments.size()) - 1));
    const engine::point from = end_of(chosen), to = end_of(chosen + 1);
    const float part = corners_only ? 0 : engine::random_float();
    return {.place = {from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part},
            .turn = use_emitter_rotation ? 0 : segments[chosen].angle};
}

void emission_shape::draw(engine::group& on) {
    std::vector<engine::point> corners;
    // One corner more than there are segments.
    for (std::size_t i = 0; i <= segments.size(); ++i) corners.push_back(end_of(i));
    lines = on.add<engine::polyline>(corners);
    lines->stroke = {1, 1, 0};
}
