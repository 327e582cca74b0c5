#include "game/rooms/gaps.hpp"

#include <algorithm>

#include "engine/render/painter.hpp"
#include "engine/render/surface.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_object.hpp"

using engine::display_object;
using engine::point;

namespace {

// For each point of a square around the place whether something is drawn there, row by row.
std::vector<bool> drawn_around(point at, int reach, const std::vector<display_object*>& things) {
    const int side = 2 * reach + 1;
    const float middle = float(reach) + 0.5f;
    engine::drawn_texture spot(side, side);
    const engine::transform to_pixel{1, 0, 0, 1, middle - at.x, middle - at.y};
    for (display_object* thing : things)
        engine::painter(spot.as_surface(), to_pixel * thing->parent()->content_transform()).draw(*thing);
    std::vector<bool> drawn;
    for (const std::uint32_t pixel : spot.read_back(0, 0, side, side)) drawn.push_back(pixel >> 24 > 127);
    return drawn;
}

bool is_drawn_at(display_object& thing, point at) { return drawn_around(at, 0, {&thing}).front(); }

// What is drawn over it of the things that it is in.
std::vector<display_object*> fronts(const room_item& thing) {
    std::vector<display_object*> found;
    const display_object* inner = &thing;
    for (const room_item* holder = thing.parent_obj.get(); holder; holder = holder->parent_obj.get()) {
        if (!inner->is_inside(*holder)) break;  // it is only on its way
        for (; inner != holder; inner = inner->parent()) {
            const auto& beside = inner->parent()->children();
            for (std::size_t i = inner->parent()->index_of(*inner) + 1; i < beside.size(); ++i) {
                const auto* other = dynamic_cast<const room_item*>(beside[i].get());
                if (!other || !other->is_moveable) found.push_back(beside[i].get());
            }
        }
    }
    return found;
}

}  // namespace

bool is_seen_through(room_item& thing, point at) {
    const int beside = thing.is_moveable ? 5 : 0;  // points that a finger may miss what it picks up
    const auto is_there = [&](room_item* other) {
        return other->shown() && other->heeds_fingers() && other->content_bounds().contains(at) &&
               is_drawn_over(thing, *other) && is_drawn_at(*other, at);
    };
    return std::ranges::any_of(thing.room_ref->moveable_objects.all(), is_there) &&
           std::ranges::none_of(drawn_around(at, beside, {&thing}), std::identity());
}

bool is_behind_front(room_item& thing, point at) {
    constexpr int fingertip = 12, trace = 10;  // points that a finger may be off; square points that nobody sees
    const auto over = fronts(thing);
    if (over.empty()) return false;
    const auto hidden = drawn_around(at, fingertip, over);
    if (!hidden[hidden.size() / 2]) return false;
    const auto drawn = drawn_around(at, fingertip, {&thing});
    int seen = 0;
    for (std::size_t i = 0; i < drawn.size(); ++i) seen += drawn[i] && !hidden[i];
    return seen < trace;
}
