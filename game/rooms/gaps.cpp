#include "game/rooms/gaps.hpp"

#include <algorithm>

#include "engine/render/painter.hpp"
#include "engine/render/surface.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

// Draws that one point of it.
static bool is_drawn_at(engine::display_object& thing, point at) {
    engine::drawn_texture spot(1, 1);
    const engine::transform to_pixel{1, 0, 0, 1, 0.5f - at.x, 0.5f - at.y};
    engine::painter(spot.as_surface(), to_pixel * thing.parent()->content_transform()).draw(thing);
    return spot.read_back(0, 0, 1, 1).front() >> 24 > 127;
}

bool is_seen_through(room_item& thing, point at) {
    const auto is_there = [&](room_item* other) {
        return other->shown() && other->heeds_fingers() && other->content_bounds().contains(at) &&
               is_drawn_over(thing, *other) && is_drawn_at(*other, at);
    };
    return std::ranges::any_of(thing.room_ref->moveable_objects.all(), is_there) && !is_drawn_at(thing, at);
}
