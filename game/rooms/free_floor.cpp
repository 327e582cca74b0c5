/*
 * Finds a better place for what would land hidden or on somebody. Each candidate is a shift from
 * the point of release that is handed to the fall callback, and the answer is judged, not the
 * shift, since a landing may end elsewhere. Things try a fixed list of ways; heroes search in
 * rings, first near where they were held, then around where they landed. If nothing better turns
 * up, the first landing stands.
 */
#include "game/rooms/free_floor.hpp"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/stage.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/solid_parts.hpp"

using engine::point;

namespace {

using fall_at = std::function<landed(point way)>;

bool stands(const landed& there) { return there.place.on_floor && there.place.side == landing::side::none; }

// The order of the ways is the order of preference: the place it would step aside to, then the
// depth of the cover, then 15 to 180 points aside, right before left.
landing for_thing(room_object& room, room_item& item, const landed& first, const fall_at& fall) {
    const landing& place = first.place;
    const std::optional<float> cover = depth_of_cover(room, item, first.at_rest, place.y);
    const bool evades = place.side != landing::side::none;
    const auto is_in_way = [&](const landed& there) {  // of the display, or of who puts it down beside him
        return is_under_button(room, there.at_rest) ||
               (item.dropping_holded_item && is_before_somebody(room, there.at_rest));
    };
    if (!cover && !evades && !is_in_way(first)) return place;

    std::vector<point> ways;
    // Only a landing with a side is read here, so one that evades must carry an x.
    if (evades) ways.push_back({*place.x - first.from.x, place.y - first.from.y});
    if (cover) ways.push_back({0, *cover - first.from.y});
    for (float aside = 15; aside <= 180; aside += 15) ways.insert(ways.end(), {{aside, 0}, {-aside, 0}});
    for (const point way : ways) {
        const landed there = fall(way);
        if (stands(there) && !depth_of_cover(room, item, there.at_rest, there.place.y) && !is_in_way(there))
            return there.place;
    }
    return place;
}

// A step to the front or back counts as two aside.
float length(point step) { return std::hypot(step.x, 2 * step.y); }

// The nearest first.
std::vector<point> steps_around(point stride, float aside, float back, float forward) {
    // A grid sorted by length: with a stride of 15 by 10, a step of 15 aside comes before one of
    // 10 back, which counts as 20. Equal ones keep the order of the rows, the back and left first.
    std::vector<point> steps;
    for (float y = -back; y <= forward; y += stride.y)
        for (float x = -aside; x <= aside; x += stride.x) steps.push_back({x, y});
    std::ranges::stable_sort(steps, {}, length);
    return steps;
}

float beyond_screen(const landed& there) {
    const engine::box screen = engine::screen::play_area(), &hero = there.at_rest;
    return std::max({0.0f, screen.x_min - hero.x_min, hero.x_max - screen.x_max});
}

constexpr float enough = 0.3f;  // of a hero may be hidden by another

// As near as can be to where he is held, so that he steps aside rather than in front of somebody.
std::optional<landed> beside_others(const room_object& room, const hero_item& hero, const landed& first,
                                    const fall_at& fall) {
    std::optional<landed> nearest;
    float way = std::numeric_limits<float>::infinity();
    for (const point step : steps_around({15, 10}, 90, 40, 0)) {
        // The steps only get longer, so the search ends once the next is no shorter than the way
        // already found.
        if (length(step) >= way) break;
        // Shifts count from the foot, hence the correction: held at 500 with the foot at 450, a
        // step of 10 back asks for 40 forward.
        const landed there = fall({step.x, first.held_at + step.y - first.from.y});
        const float now = length({step.x, there.place.y - first.held_at});
        // A hero who already stands over the edge of the screen may stay as far out, but no
        // farther.
        if (now < way && stands(there) && beyond_screen(there) <= beyond_screen(first) &&
            crowding(room, hero, there.at_rest) <= enough)
            nearest = there, way = now;
    }
    return nearest;
}

// Where it is too full for that, they hide each other as little as can be.
landed among_others(const room_object& room, const hero_item& hero, const landed& first, const fall_at& fall) {
    landed best = first;
    float least = crowding(room, hero, first.at_rest);
    for (const point step : steps_around({30, 35}, 240, 35, 35)) {
        const landed there =
            fall({first.at_rest.centre().x + step.x - first.from.x, first.place.y + step.y - first.from.y});
        if (!stands(there) || beyond_screen(there) > beyond_screen(first)) continue;
        if (const float now = crowding(room, hero, there.at_rest); now < least) best = there, least = now;
        // Good enough ends the search, so a nearer place wins over an emptier one farther off.
        if (least <= enough) break;
    }
    return best;
}

landed for_hero(const room_object& room, const hero_item& hero, const landed& first, const fall_at& fall) {
    // Cover goes first: if that depth is on the floor he lands there, whoever else is near.
    if (const auto cover = depth_of_cover(room, hero, first.at_rest, first.place.y))
        if (const landed before = fall({0, *cover - first.from.y}); before.place.on_floor) return before;
    if (!is_on_somebody(room, hero, first.at_rest)) return first;
    if (const auto beside = beside_others(room, hero, first, fall)) return *beside;
    return among_others(room, hero, first, fall);
}

// Of equally deep ones the latest is in front: he leaves a small thing its place before him.
landing behind_things(const room_object& room, const landed& hero) {
    landing place = hero.place;
    for (const room_item* thing : room.moveable_objects.all()) {
        const bool stands = thing->parent() == room.layer("floor") && thing->type != "character";
        // Compared with the depth as already changed, so one thing can push him back to the next:
        // 300.5 becomes 299 for a thing at 300, then 298.5 for one at 299.5.
        if (stands && std::abs(floor_depth(room, *thing) - place.y) < 1 &&
            hidden_part(seen_bounds(*thing), hero.at_rest) > 0.5f)
            place.y = floor_depth(room, *thing) - 1;
    }
    return place;
}

}  // namespace

landing free_floor(room_object& room, room_item& item, const landed& first, const fall_at& fall) {
    const hero_item* hero = item.as_hero();
    return hero ? behind_things(room, for_hero(room, *hero, first, fall)) : for_thing(room, item, first, fall);
}
