/*
 * Gives a touch that missed to the nearest narrow part beside it. Each candidate must have a
 * handler, be touchable up through all its parents, reach the point with its widened box and have
 * some of its picture under the finger. Points and boxes are compared in content coordinates.
 */
#include "game/rooms/finger_reach.hpp"

#include <algorithm>

#include "engine/touch_order.hpp"
#include "game/frame/heading.hpp"
#include "game/rooms/room_object.hpp"

namespace {

constexpr float finger_width = 24;  // points

bool can_be_touched(const engine::display_object& part) {
    for (const engine::display_object* next = &part; next; next = next->parent())
        if (!takes_touches(*next)) return false;
    return true;
}

// Some of its picture lies under the finger; its bounds may reach far beyond that.
bool is_covered(const engine::display_object& part, engine::point at) {
    // Probes 25 points, 5 by 5 from 12 before to 12 beyond, so a picture that slips between them
    // isn't found. The part must have a parent.
    constexpr float half = finger_width / 2, apart = 6;
    for (float x = at.x - half; x <= at.x + half; x += apart)
        for (float y = at.y - half; y <= at.y + half; y += apart) {
            const auto hit = engine::touch_order({x, y}, *part.parent());
            if (std::ranges::find(hit, &part, &engine::ref<engine::display_object>::get) != hit.end()) return true;
        }
    return false;
}

}  // namespace

engine::box finger_reach(const engine::display_object& part) {
    engine::box reach = part.content_bounds();
    // A part 10 wide gets 7 more on either side; one of 24 or more stays as it is.
    const float aside = std::max(finger_width - reach.width(), 0.0f) / 2,
                up = std::max(finger_width - reach.height(), 0.0f) / 2;
    return {reach.x_min - aside, reach.y_min - up, reach.x_max + aside, reach.y_max + up};
}

bool touch_beside(const room_object& room, const engine::touch_event& event) {
    const engine::point at{event.x, event.y};
    engine::display_object* nearest = nullptr;
    float least = finger_width;
    const auto consider = [&](engine::display_object& part) {
        if (!part.touch || !can_be_touched(part) || !finger_reach(part).contains(at)) return;
        const float away = distance(part.content_bounds().centre(), at);
        // The distance is compared first because probing the picture costs far more; of two
        // equally near the earlier one stays.
        if (away < least && is_covered(part, at)) nearest = &part, least = away;
    };
    for (const auto& [idx, item] : room.items_array) {
        if (!item || item->is_moveable || item->is_snapable) continue;  // beside what is carried one scrolls
        consider(*item);
        for (const auto& [name, part] : item->items)
            if (part) consider(*part);
    }
    if (!nearest) return false;
    engine::touch_event to_it = event;
    to_it.target = nearest;
    return nearest->touch(to_it);
}
