/*
 * Tries a grid of offsets around each thing, nearest first, and takes the first that leaves things
 * nearly uncovered, or else the least covered one. An offset counts only if a trial drop ends
 * where it began, so the floor rules of a real drop hold here too. Things are placed one after
 * another, and those already placed are obstacles for the rest.
 */
#include "game/rooms/move_aside.hpp"

#include <algorithm>
#include <cmath>

#include "game/rooms/drop_search.hpp"
#include "game/rooms/dropped_item.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_object.hpp"

using engine::box;
using engine::point;

namespace {

// The nearest first; a step to the front or back counts as two aside.
std::vector<point> ways_aside() {
    constexpr int step = 10, farthest = 240, deepest = 40;
    std::vector<point> ways;
    for (int y = -deepest; y <= deepest; y += step)
        for (int x = -farthest; x <= farthest; x += step) ways.push_back({float(x), float(y)});
    // No offset comes first, so a thing that lies free stays. (20, 0) and (0, 10) both weigh 20;
    // the stable sort leaves such ties in the order of the loops.
    std::ranges::stable_sort(ways, {}, [](point way) { return std::hypot(way.x, 2 * way.y); });
    return ways;
}

// The greatest part of it that something else would hide there, or it of that. Of two things neither may lie before the
// other.
float covered(room_item& thing, const box& there, float depth, room_item& other) {
    const room_object& room = *thing.room_ref;
    const box its = other.bounds_without_shadow();
    // Between two things that can be taken, depth is ignored and hiding counts in both directions.
    // A fixed one counts only where it stands in front, and may itself be covered.
    const bool both_lie = other.is_moveable && !other.as_hero() && !thing.as_hero();
    const float of_it = both_lie || floor_depth(room, other) > depth ? hidden_part(there, its) : 0;
    return other.is_moveable ? std::max(of_it, hidden_part(its, there)) : of_it;
}

// Where that is too full, things hide each other as little as can be.
std::optional<point> way_to_free_place(room_item& thing, const std::vector<room_item*>& others,
                                       const std::vector<box>& kept_free) {
    constexpr float enough = 0.1f;  // of one may be hidden by another
    const box lies = thing.bounds_without_shadow();
    const float depth = thing.to_content({}).y;
    std::optional<point> best;
    float least = 1;
    for (const point way : ways_aside()) {
        const box there = moved(lies, way);
        float most = 0;
        for (const box& place : kept_free) most = std::max(most, hidden_part(place, there));
        for (room_item* other : others) most = std::max(most, covered(thing, there, depth + way.y, *other));
        // The costly trial drop comes last and runs only for an improvement. As `least` starts at
        // 1, a place where something is wholly hidden is refused; with equal cover the nearer
        // place wins.
        if (most < least && !is_under_button(*thing.room_ref, there) && would_stay(thing, way))
            best = way, least = most;
        if (least <= enough) break;
    }
    return best;
}

void move(room_item& thing, point way) {
    // A fall still under way must end first, or it could carry the thing on from its new place.
    for (auto fall : {"drop", "drop_x"}) thing.cancel_transition(fall);
    thing.x += way.x, thing.y += way.y;
    thing.p_x = thing.x, thing.p_y = thing.y;
    thing.reorder_y.reset();
    thing.save();
}

}  // namespace

bool would_stay(room_item& thing, point beside) {
    const point now = thing.to_content({}), there{now.x + beside.x, now.y + beside.y};
    const landing place = calc_drop_point(
        *thing.room_ref, thing, {.check_only = true, .no_debug_draw = true, .may_be_hidden = true, .beside = beside});
    // One point of difference is allowed for rounding. A landing without an x counts as straight
    // down.
    return place.on_floor && std::abs(place.y - there.y) <= 1 && std::abs(place.x.value_or(there.x) - there.x) <= 1;
}

void move_aside(const std::vector<room_item*>& things, const std::vector<box>& kept_free) {
    if (things.empty()) return;
    std::vector<room_item*> others;
    for (const auto& child : things.front()->room_ref->layer("floor")->children())
        if (auto* item = dynamic_cast<room_item*>(child.get()); item && !std::ranges::count(things, item))
            others.push_back(item);
    for (room_item* thing : things) {
        if (const auto way = way_to_free_place(*thing, others, kept_free)) move(*thing, *way);
        // Added even when no place was found, since it still lies there and the next thing must
        // reckon with it.
        others.push_back(thing);
    }
}
