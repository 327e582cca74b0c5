/*
 * Measures a thing at the moment it is let go and derives the limits for its fall. The constructor
 * works in a fixed order: foot and outline, then the middle, the size at rest and the landing
 * height, and last the walls, which need all of these. Later the search changes x, y and found,
 * and at_rest() turns the result back into a box.
 */
#include "game/rooms/dropped_item.hpp"

#include <algorithm>

#include "engine/stage.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "game/rooms/solid_parts.hpp"

using engine::box;
using engine::point;

namespace {
constexpr float floor_begins = 15;         // below the middle of the screen
constexpr box hero_feet{-35, -90, 40, 0};  // what of a hero needs room

// As it will stand or lie there.
box seen_at_rest(const room_item& item) {
    if (item.lies_down()) return item.turned_bounds(item.lying_angle());
    if (const auto& own = item.control_data.object_bounds) return item.measure(*own).box;
    // The pieces in the turning group are measured at the fixed rotation, or at 0 without one, so
    // that how it hangs in the hand doesn't matter.
    const engine::group& turning = *item.rotate_group;
    const engine::transform turned = turned_to(turning, item.fixed_rotation.value_or(0));
    return seen_bounds(item, [&](const engine::display_object& piece) {
        return piece.is_inside(turning) ? turned * piece.content_transform() : piece.content_transform();
    });
}

}  // namespace

box in_hand(room_item& item) { return item.lies_down() ? item.turned_bounds(0) : item.content_bounds(); }

box moved(const box& b, point by) { return {b.x_min + by.x, b.y_min + by.y, b.x_max + by.x, b.y_max + by.y}; }

dropped_item::dropped_item(room_object& room, room_item& item, const drop_options& options)
    : room(room),
      item(item),
      options(options),
      is_hero(item.as_hero()),
      lies(item.lies_down()),
      beside(options.beside) {
    const auto& own = item.control_data.object_bounds;
    const box drawn = own ? item.measure(*own).box : in_hand(item);
    const point foot = item.to_content({0, item.calc_drop_point_y_offset});
    footprint = moved(drawn, beside);
    // ground replaces the height of the foot, but beside still comes on top: ground 500 and 10
    // beside give 510.
    reference = {foot.x + beside.x, options.ground.value_or(foot.y) + beside.y};

    const room_wrapper& wrapper = room.wrapper_ref;
    const box screen = engine::screen::play_area();
    const float raised = wrapper.y - engine::content_height / 2, offset = room.layout.floor_offset;
    floor_top = wrapper.y + floor_begins + offset;
    top_limit = screen.y_min + raised + offset;
    // limit_y_max can raise the lower limit, not push it below the screen.
    bottom_limit = std::min(screen.y_max, item.limit_y_max.value_or(screen.y_max)) + raised;

    x = is_hero ? reference.x : footprint.centre().x;
    origin = is_hero ? 0 : item.get_origin_offset(drawn).x;
    if (is_hero) {
        // For a hero the drawn outline gives way to a box round his feet: 75 by 90 at size 1, 37.5
        // by 45 at size 0.5. It reaches further right than left, so x is his foot, not its centre.
        const float size = item.as_hero()->character.potion_size;
        footprint = {reference.x + size * hero_feet.x_min, reference.y + size * hero_feet.y_min,
                     reference.x + size * hero_feet.x_max, reference.y};
    }
    const box rests = is_hero ? footprint : moved(seen_at_rest(item), beside);
    resting = {rests.width(), rests.height()};
    // Both stay 0 for what doesn't lie. If the foot is at 300 and the lying box ends at 310, below
    // is 10.
    if (lies) below = rests.y_max - reference.y, aside = rests.centre().x - x;
    // Let go in front of the wall, it lands at the back edge of the floor. find_walls() needs this
    // height, as the width of the room depends on it.
    y = std::max(reference.y, floor_top);
    find_walls();
}

// The side walls run towards the viewer, so the room is wider at the front.
void dropped_item::find_walls() {
    float to_left = is_hero ? -hero_feet.x_min : in_hand(item).width() / 2, to_right = to_left;
    // A lying thing reaches unequally far from x: 100 wide and 10 aside, it needs 40 to the left
    // and 60 to the right.
    if (lies) to_left = resting.x / 2 - aside, to_right = resting.x / 2 + aside;
    const float depth = y + engine::content_height / 2 - room.wrapper_ref.y;
    auto inset = [&](const wall_line& wall) {
        return edge_x_at(depth, wall.far.x, wall.far.y, wall.near.x, wall.near.y);
    };
    const float from = inset(room.layout.left_wall) + to_left + item.left_wall_offset;
    const float to = room.layout.room_max_x - inset(room.layout.right_wall) - to_right + item.right_wall_offset;
    left = room.to_content({from, 0}).x;
    // If it is too wide for the room, both limits become the left one; std::clamp needs them in
    // order.
    right = std::max(left, room.to_content({to, 0}).x);
    // x itself stays. With x at 50 and left at 80, beside.x grows by 30; reference and footprint
    // were made before that and keep the old value.
    beside.x += std::clamp(x, left, right) - x;  // containers measure it where it can be
}

point dropped_item::let_go_at() const {
    const point origin = item.to_content({});
    return {origin.x + beside.x, origin.y + beside.y};
}

box dropped_item::at_rest() const {
    // found.x is an origin, so the middle is got back first. Makes sense once found.y is set.
    const float middle = (found.x ? *found.x - origin : x) + aside;
    const float foot = found.y + below;
    return {middle - resting.x / 2, foot - resting.y, middle + resting.x / 2, foot};
}
