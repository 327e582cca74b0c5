#include "game/rooms/free_floor.hpp"

#include <algorithm>
#include <cmath>

#include "engine/stage.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

namespace {

using fall_at = std::function<landed(point way)>;

landing for_thing(room_object& room, room_item& item, const landed& first, const fall_at& fall) {
    const landing& place = first.place;
    const std::optional<float> cover = depth_of_cover(room, item, first.at_rest, place.y);
    const bool evades = place.side != landing::side::none;
    if (!cover && !evades && !is_under_button(room, first.at_rest)) return place;

    std::vector<point> ways;
    if (evades) ways.push_back({*place.x - first.from.x, place.y - first.from.y});
    if (cover) ways.push_back({0, *cover - first.from.y});
    for (float aside = 15; aside <= 180; aside += 15) ways.insert(ways.end(), {{aside, 0}, {-aside, 0}});
    for (const point way : ways) {
        const auto [found, there, from] = fall(way);
        if (found.on_floor && found.side == landing::side::none && !depth_of_cover(room, item, there, found.y) &&
            !is_under_button(room, there))
            return found;
    }
    return place;
}

// The nearest first; a step to the front or back counts as two aside.
std::vector<point> steps_around() {
    constexpr float aside = 30, deeper = 35;
    std::vector<point> steps;
    for (int row = -1; row <= 1; ++row)
        for (int n = -8; n <= 8; ++n) steps.push_back({aside * float(n), deeper * float(row)});
    std::ranges::stable_sort(steps, {}, [](point step) { return std::hypot(step.x, 2 * step.y); });
    return steps;
}

// Beside the others; where it is too full for that, they hide each other as little as can be.
landing for_hero(room_object& room, const hero_item& hero, const landed& first, const fall_at& fall) {
    constexpr float enough = 0.3f;  // of him may be hidden, or of another by him
    if (const auto cover = depth_of_cover(room, hero, first.at_rest, first.place.y))
        if (const landed before = fall({0, *cover - first.from.y}); before.place.on_floor) return before.place;
    if (!is_on_somebody(room, hero, first.at_rest)) return first.place;

    const engine::box screen = engine::screen::play_area();
    const auto beyond = [&](const engine::box& b) { return std::max(screen.x_min - b.x_min, b.x_max - screen.x_max); };
    const float farthest = std::max(0.0f, beyond(first.at_rest));
    landing best = first.place;
    float least = crowding(room, hero, first.at_rest);
    for (const point step : steps_around()) {
        const auto [found, there, from] =
            fall({first.at_rest.centre().x + step.x - first.from.x, first.place.y + step.y - first.from.y});
        if (!found.on_floor || found.side != landing::side::none || beyond(there) > farthest) continue;
        if (const float now = crowding(room, hero, there); now < least) best = found, least = now;
        if (least <= enough) break;
    }
    return best;
}

}  // namespace

landing free_floor(room_object& room, room_item& item, const landed& first, const fall_at& fall) {
    const hero_item* hero = item.as_hero();
    return hero ? for_hero(room, *hero, first, fall) : for_thing(room, item, first, fall);
}
