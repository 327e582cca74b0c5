/*
 * Finds the place and angle of what is put into a cup, and mirrors a brush's bristles to match its
 * lean. Which sides are taken is not stored but read from the angles of the brushes in the cup, so
 * an angle must stay on its side of 90.
 */
#include "game/items/cafeteria/cup.hpp"

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

namespace {

constexpr float upright = 90, middle = -20;
enum side { left = 1, right = -1 };        // to which a brush leans

bool is_brush(const room_item& item) { return item.id.starts_with("toothbrush"); }
side side_of(const room_item& brush) { return brush.rotation_now() < upright ? left : right; }

bool has_brush(const room_item& cup, side at) {
    for (const auto& [name, part] : cup.items)
        if (auto* held = dynamic_cast<room_item*>(part.get()); held && is_brush(*held) && side_of(*held) == at)
            return true;
    return false;
}

insert_place place_for(const room_item& cup, const room_item& item) {
    // What is loaded or restored keeps its own placement; a random one would shift it each time.
    if (cup.room_ref->loading || engine::scenes::variable("is_restoring") == true)
        return {.x = item.params.x, .y = item.params.y, .r = item.params.rotation};
    if (!is_brush(item))
        return {.x = float(engine::random_int(-16, -14)), .y = float(engine::random_int(-25, -22)),
                .r = float(engine::random_int(85, 95))};
    const bool on_left = has_brush(cup, left), on_right = has_brush(cup, right);
    // With a brush on the left only, the new one goes right: x is -13 and the angle 105 to 114.
    // With none or both it is chance, and a third brush leans less.
    const side to = on_left == on_right ? side(utils::random_sign()) : on_left ? right : left;
    const int lean = on_left && on_right ? engine::random_int(5, 15) : engine::random_int(15, 24);
    return {.x = middle - 7 * float(to), .r = upright - float(to * lean)};
}

}  // namespace

void turn_bristles(room_item& brush) {
    // A brush lying at 0 would count as left, since 0 is less than 90, so it is ruled out first.
    const bool stands = brush.rotation_now() > 0;
    brush.part("brush").y_scale = stands && side_of(brush) == left ? -1 : 1;
}

void add_cup_functions(room_item& cup) {
    cup.on_insert = [&cup](room_item& item) { return place_for(cup, item); };
    cup.before_insert = [](room_item& item) { if (is_brush(item)) turn_bristles(item); };
}

}  // namespace cafeteria
