/*
 * Moves a dropped item down past the obstacles it may not stand behind, and brings it back if that
 * leads below the screen. come_forward() tries the candidates from the highest top down, and
 * fall_behind() moves the item and notes the last obstacle, the lowest edge and the greatest depth
 * passed. keep_on_screen() works from these notes, so it belongs after the moves; its last resort
 * is step_aside().
 */
#include "game/rooms/drop_floor.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/rooms/debug_draw.hpp"
#include "game/rooms/in_reach.hpp"

using engine::box;
using engine::point;

static constexpr float margin = 10;  // at the screen's edge, where nothing is carried

bool drop_floor::come_forward() {
    const float before = dropped_.y;
    // Stops at the first change of y, as the tops have to be compared with the new height from the
    // start. stand_beside() may also move the item up; that ends the loop too, but returns false.
    for (std::size_t next = 0; next < candidates_.size() && dropped_.y == before; ++next)
        if (dropped_.y >= candidates_[next].top) fall_behind(next);
    return dropped_.y > before;
}

void drop_floor::fall_behind(std::size_t number) {
    drop_candidate& c = candidates_[number];
    const room_item& object = *c.object;
    const bool is_hero = dropped_.is_hero;
    float &x = dropped_.x, &y = dropped_.y;
    const bool covered = x >= c.obstacle.x_min && x <= c.obstacle.x_max;
    // The line is measured up from the obstacle's lower edge: with that at 400 and a value of 30,
    // a hero at 370 or lower comes to the front even if he is beside it.
    const bool hero_line =
        is_hero && object.characters_dont_go_behind && c.obstacle.y_max - *object.characters_dont_go_behind <= y;
    const bool never_behind = object.objects_dont_go_behind && !(is_hero && object.characters_dont_go_behind);
    if (!is_in_way(object, dropped_.item) || c.obstacle.y_min > y || !(covered || never_behind || hero_line)) return;
    // Changes the stored candidate, so keep_on_screen() later finds the lowered top as well.
    if (!covered && hero_line) c.obstacle.y_min = c.obstacle.y_max - *object.characters_dont_go_behind;

    if (!dropped_.options.no_debug_draw) debug_draw::obstacle(object.idx, c.obstacle);
    if (dropped_.options.snap_to_nearest_possible) {
        stand_beside(c);
    } else {
        y = std::max(y, c.obstacle.y_max);
        if (!dropped_.found.x) dropped_.found.x = x + dropped_.origin;
    }
    in_front_of_ = number;
    feet_ = std::max(feet_, c.obstacle.y_max);
    dropped_.passed = std::max(dropped_.passed, floor_depth(dropped_.room, object));
}

void drop_floor::stand_beside(const drop_candidate& c) {
    const point centre = c.obstacle.centre();
    const float dx = dropped_.x - centre.x, dy = dropped_.reference.y - centre.y;
    landing& found = dropped_.found;
    // The greater distance decides: 50 to the left and 20 above means the left side, and y stays.
    // Equal distances count as above or below.
    if (std::abs(dx) > std::abs(dy)) {
        found.side = dx < 0 ? landing::side::left : landing::side::right;
        found.x = dx < 0 ? c.obstacle.x_min : c.obstacle.x_max;
    } else {
        found.side = dy < 0 ? landing::side::up : landing::side::down;
        found.x = dropped_.x;
        dropped_.y = dy < 0 ? c.obstacle.y_min : c.obstacle.y_max;
    }
}

// In front of the last obstacle is below the screen. A thing goes into that; or it lies as low as it can, if it is drawn
// before that all the same; or onto it. What is left stands behind it or beside it, whichever is nearer.
void drop_floor::keep_on_screen() {
    float& y = dropped_.y;
    const float lowest = dropped_.bottom_limit;
    if (std::min(y, feet_) <= lowest + 0.1f) return;
    // Read unchecked: fall_behind() has to have set it whenever feet_ lies below the limit.
    const std::size_t number = *in_front_of_;
    const drop_candidate& last = candidates_[number];
    if (!dropped_.is_hero) {
        if (taker_.rise_into(last)) return;
        // With a limit of 700 and a depth of 705 passed, both the item and its limit go to 706,
        // just in front.
        if (dropped_.passed < lowest + margin)
            return void(y = dropped_.bottom_limit = std::max(lowest, dropped_.passed + 1));
        if (taker_.lie_on(last)) return;
    }
    y = last.obstacle.y_max <= lowest ? last.obstacle.y_max : std::min(lowest, last.obstacle.y_min);
    // The new y may lie within an obstacle higher up, so the earlier candidates are gone through
    // backwards and each may lift the item to its upper edge.
    for (std::size_t i = number; i-- > 0;) {
        const drop_candidate& c = candidates_[i];
        const box& around = c.obstacle;
        if (c.object->as_hero() || y <= around.y_min || y >= around.y_max) continue;
        if (taker_.rise_into(c)) return;
        const float x = dropped_.found.x.value_or(dropped_.x);
        if (is_in_way(*c.object, dropped_.item) && x > around.x_min && x < around.x_max) y = around.y_min;
    }
    // From 700 up to 600 costs a thing 200 but a hero 100. If the nearer side is 150 away and the
    // item 40 wide, the way aside costs 170: the thing steps aside, the hero stays.
    const float up = (dropped_.is_hero ? 1 : 2) * (lowest - y);  // things look lost there
    const float to_side = std::min(dropped_.x - last.obstacle.x_min, last.obstacle.x_max - dropped_.x);
    if (y < dropped_.floor_top || up > to_side + dropped_.footprint.width() / 2) step_aside(last);
}

// To the nearer side, unless that is behind a wall or off the screen.
void drop_floor::step_aside(const drop_candidate& last) {
    const box &around = last.obstacle, screen = engine::screen::play_area();
    const float away = dropped_.footprint.width() / 2 + 2 * float(engine::random_int(0, 10));
    const float left = around.x_min - away, right = around.x_max + away;
    bool to_right = dropped_.x - around.x_min > around.x_max - dropped_.x;
    // A range decides only if exactly one side fits it. The item's own limits come second and so
    // overrule the screen; the object's forced side overrules both.
    for (auto [from, to] : {std::pair(screen.x_min, screen.x_max), {dropped_.left, dropped_.right}}) {
        const bool fits_left = left > from && left < to;
        const bool fits_right = right > from && right < to;
        if (fits_left != fits_right) to_right = fits_right;
    }
    if (last.object->force_drop_right) to_right = true;
    else if (last.object->force_drop_left) to_right = false;
    dropped_.y = dropped_.bottom_limit;
    dropped_.x = to_right ? right : left;
    dropped_.found.x = dropped_.x + dropped_.origin;
    dropped_.found.side = to_right ? landing::side::right : landing::side::left;
}
