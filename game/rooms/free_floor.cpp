#include "game/rooms/free_floor.hpp"

#include "game/rooms/hero_item.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

landing free_floor(room_object& room, room_item& item, const landed& first,
                   const std::function<landed(point way)>& fall) {
    const landing& place = first.place;
    const hero_item* hero = item.as_hero();
    const std::optional<float> cover = hero ? std::nullopt : depth_of_cover(room, item, first.at_rest, place.y);
    const bool evades = !hero && place.side != landing::side::none;
    const bool is_taken = hero ? is_on_somebody(room, *hero, first.at_rest) : is_under_button(room, first.at_rest);
    if (!cover && !evades && !is_taken) return place;

    std::vector<point> ways;
    if (evades) ways.push_back({*place.x - first.from.x, place.y - first.from.y});
    if (cover) ways.push_back({0, *cover - first.from.y});
    for (float aside = 15; aside <= 180; aside += 15) ways.insert(ways.end(), {{aside, 0}, {-aside, 0}});
    for (const point way : ways) {
        const auto [found, there, from] = fall(way);
        const bool is_free = hero ? !is_on_somebody(room, *hero, there)
                                  : !depth_of_cover(room, item, there, found.y) && !is_under_button(room, there);
        if (found.on_floor && found.side == landing::side::none && is_free) return found;
    }
    return place;
}
