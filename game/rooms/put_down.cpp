#include "game/rooms/put_down.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/stage.hpp"
#include "game/frame/heading.hpp"
#include "game/rooms/carry.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/solid_parts.hpp"

using engine::point;

namespace {

point middle(point a, point b) { return {(a.x + b.x) / 2, (a.y + b.y) / 2}; }

// How the picture lay in the hand.
struct pose {
    point bottom;
    float size, angle;                     // the longer side; degrees from upright
};

std::optional<pose> pose_of(const std::vector<point>& corners) {
    if (corners.size() != 4) return {};
    const point top = middle(corners[0], corners[3]), bottom = middle(corners[1], corners[2]);
    return pose{bottom, std::max(distance(corners[0], corners[3]), distance(corners[0], corners[1])),
                std::atan2(top.x - bottom.x, bottom.y - top.y) * 180 / std::numbers::pi_v<float>};
}

// From the size and angle that it had in the hand to its own.
void settle(room_item& item, float size, float angle) {
    const engine::box own = seen_bounds(item);
    const float side = std::copysign(1.0f, item.x_scale);
    if (!item.properties.value("dont_scale_after_release", false) && own.width() > 0 && own.height() > 0) {
        const float scale = std::clamp(size / std::max(own.width(), own.height()), 0.3f, 1.5f);
        item.x_scale = side * scale, item.y_scale = scale;
        item.create_transition("touch_inflate", item,
                               {.x_scale = side, .y_scale = 1, .time = 200, .shape = engine::easings::in_sine});
    }
    const float end = item.rotation_now();
    item.rotate_group->rotation = angle;
    item.create_transition("rotate", *item.rotate_group,
                           {.rotation = end, .time = 200, .shape = engine::easings::out_sine});
}

}  // namespace

bool end_fall(room_item& item) {
    if (!item.dropping || item.in_container) return false;
    const point place = item.parent()->to_content({*item.p_x, *item.p_y});
    item.room_ref->drop_item(item, place.y, place.x, true);
    item.dropping = false;
    return true;
}

void put_down(room_item& item, point at, bool no_reorder) {
    const engine::ref<room_item> alive(item);
    item.is_in_hand = nullptr;
    item.visible = item.dropping_holded_item = true;
    item.busy = false;
    carry(item, item.to_content({}), at);
    if (!alive) return;
    item.dropping_holded_item = item.was_moved = false;
    if (!no_reorder) item.room_ref->reorder_items(item.idx, item.p_y);
}

void put_down(room_item& item, const grasp& from, bool no_reorder) {
    const engine::ref<room_item> alive(item);
    const std::optional<pose> held = pose_of(from.picture);
    point at = held ? held->bottom : from.hand;
    const float turn = held ? held->angle : 0;
    const bool upside_down = std::abs(std::remainder(turn - item.rotation_now(), 360.0f)) > 90;
    if (upside_down) at.x += seen_bounds(item).width() / 2;
    at.y = std::min({at.y, from.lowest, item.limit_y_max.value_or(engine::screen::play_area().y_max - 10)});
    put_down(item, at, no_reorder);
    if (alive && held) settle(item, held->size, upside_down ? -turn : turn);
}
