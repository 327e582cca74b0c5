#include "game/rooms/drop_candidates.hpp"

#include <algorithm>

#include "game/rooms/hero_item.hpp"
#include "game/rooms/solid_parts.hpp"

using engine::box;

namespace {

constexpr float beyond_wall = 300;       // what reaches a wall counts as going on behind it
constexpr float hero_reach = 40;         // of his body, to both sides and above his obstacle bounds
constexpr float hero_head = 50;          // above this he is known
constexpr float as_high_as_heroes = 120;
constexpr float hero_middle = 75;        // above his feet, of the tallest

// As high as it is before the middle half of a thing of that width at x: beside what stands on a desk, the desk alone.
// Heroes stand behind each other as they are put, also behind one who sits.
box solid_bounds(const dropped_item& dropped, const room_item& object) {
    const float x = std::clamp(dropped.x, dropped.left, dropped.right) + dropped.aside, width = dropped.resting.x;
    const std::vector<box> solid = solid_parts(object, &engine::display_object::content_transform, !dropped.is_hero);
    const float foot = object.to_content({}).y + 1;  // in front of it is lower than that
    box all{solid[0].x_min, foot, solid[0].x_max, foot};
    for (const box& part : solid) {
        all.x_min = std::min(all.x_min, part.x_min), all.x_max = std::max(all.x_max, part.x_max);
        all.y_max = std::max(all.y_max, part.y_max);
        if (x + width / 4 >= part.x_min && x - width / 4 <= part.x_max) all.y_min = std::min(all.y_min, part.y_min);
    }
    return all;
}

box obstacle_box(const dropped_item& dropped, room_item& object, float dx) {
    const item_controls& controls = object.control_data;
    if (!controls.obstacle_bounds) return solid_bounds(dropped, object);
    const auto& special = dropped.is_hero ? controls.obstacle_bounds_char : controls.obstacle_bounds_items;
    const area shape = object.measure(special ? *special : *controls.obstacle_bounds, dx);
    return {shape.left_at(dropped.y), shape.box.y_min, shape.right_at(dropped.y), shape.box.y_max};
}

// Where too little of the item looks out from behind that: two thirds of it over it, or three quarters beside it, so half
// is left between two of them.
box hiding(const dropped_item& dropped, box solid) {
    const bool hides_whole = !dropped.is_hero || solid.height() > as_high_as_heroes;
    solid.y_min += dropped.is_hero ? hero_head : dropped.resting.y / 3 - dropped.below;
    if (hides_whole) solid.x_min -= dropped.resting.x / 4, solid.x_max += dropped.resting.x / 4;
    return solid;
}

// With all that lies in it, but whoever sits there makes it no higher.
void add_without_heroes(const engine::display_object& part, box& drawn) {
    if (dynamic_cast<const hero_item*>(&part)) return;
    const auto* group = dynamic_cast<const engine::group*>(&part);
    if (!group || group->clip_size) return part.add_bounds(drawn, part.content_transform());
    for (const auto& child : group->children()) add_without_heroes(*child, drawn);
}

// A release here is meant for it. A hero also takes his place at what he is held before, middle to middle.
area catching(const dropped_item& dropped, const room_item& object) {
    const item_controls& controls = object.control_data;
    const bool is_seat = dropped.is_hero && object.is_char_container;
    const auto& own = is_seat && controls.char_drop_area ? controls.char_drop_area : controls.snap_bounds;
    area snap = own ? object.measure(*own) : area(object.content_bounds());
    if (!is_seat || object.dont_sit) return snap;
    box drawn = engine::nowhere;
    add_without_heroes(object, drawn);
    const float middle = drawn.y_min <= drawn.y_max ? drawn.centre().y : object.to_content({}).y;
    snap.box.y_max = std::max(snap.box.y_max, middle + hero_middle);
    snap.bottom_left.y = snap.bottom_right.y = snap.box.y_max;
    return snap;
}

std::optional<drop_candidate> measure(const dropped_item& dropped, room_item& object) {
    room_item& item = dropped.item;
    const hero_item* hero = object.as_hero();
    if (&object == &item || object.container_is_full ||
        (hero && (hero->in_inventory || !is_in_way(object, item) || object.in_container)))
        return {};
    const float dx = dropped.x - object.to_content({}).x;
    const area snap = catching(dropped, object);
    box obstacle = obstacle_box(dropped, object, dx);
    if (hero) {
        const float middle = obstacle.centre().x, reach = hero_reach + dropped.resting.x / 2;
        obstacle = {middle - reach, obstacle.y_min - hero_reach, middle + reach, obstacle.y_max};
    }
    if (object.calc_char_container_obstacle_bounds.present() && !object.dont_calc_obstacle_bounds && !dropped.is_hero)
        obstacle = object.calc_char_container_obstacle_bounds(obstacle);
    if (object.get_obstacle_bounds.present())
        obstacle =
            object.get_obstacle_bounds(obstacle, dx, dx / object.content_bounds().width(), item, dropped.let_go_at());
    else if (!object.control_data.obstacle_bounds) obstacle = hiding(dropped, obstacle);
    if (const hero_item* who = item.as_hero()) obstacle.y_min -= hero_head * (1 - who->character.potion_size);
    obstacle.x_min -= dropped.aside, obstacle.x_max -= dropped.aside;  // its middle in the hand is compared with it
    if (dropped.x < dropped.left && obstacle.x_min < dropped.left) obstacle.x_min -= beyond_wall;
    if (dropped.x > dropped.right && obstacle.x_max > dropped.right) obstacle.x_max += beyond_wall;

    box all = obstacle;
    all.include({snap.box.x_min, snap.box.y_min});
    all.include({snap.box.x_max, snap.box.y_max});
    const box& footprint = dropped.footprint;
    auto covers = [&](float x) { return x >= all.x_min && x <= all.x_max; };
    if (!covers(footprint.centre().x) && !covers(footprint.x_max) && !covers(footprint.x_min)) return {};
    const float lowest = dropped.options.also_check_top ? footprint.y_min : dropped.reference.y;
    if (dropped.options.snap_to_nearest_possible && lowest > all.y_max) return {};

    return drop_candidate{&object, all.y_min, obstacle, snap};
}

}  // namespace

bool is_in_way(const room_item& object, const room_item& item) {
    return object.is_obstacle || item.is_in_hand.get() == &object;
}

std::vector<drop_candidate> candidates_below(const dropped_item& dropped) {
    std::vector<drop_candidate> found;
    for (room_item* object : dropped.room.obstacle_objects.all())
        if (const auto measured = measure(dropped, *object)) found.push_back(*measured);
    std::ranges::stable_sort(found, {}, &drop_candidate::top);
    return found;
}
