#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/dropped_item.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_object.hpp"

namespace gym {

using engine::point;

namespace {

// A ball that fell through rolls on; anything else stays where it lands.
struct throw_in {
    float hoop_y, ground;                  // in the table's coordinates
    float roll_to, spin;                   // x in the room's floor; degrees
};

void on_the_ground(room_item& table, room_item& item, const throw_in& how) {
    room_object& room = *table.room_ref;
    item.move_to(&room);
    room.layer("floor")->insert_in_place(item);
    room.reorder_items(item.idx, item.y);
    item.dropping = item.busy = false;
    if (!item.drop_sound.empty()) sounds::play_sound(item.drop_sound.any());
    if (!item.bounce.present()) return item.let_go();
    item.create_transition("rotate_ball", item.part("ball"), {.rotation = how.spin, .time = 900, .relative = true});
    item.create_transition("drop_x", item, {.x = how.roll_to, .time = 900, .shape = engine::easings::out_sine});
    item.bounce(how.ground - how.hoop_y);
}

void through_the_net(room_item& table, room_item& item, const throw_in& how) {
    table.layer("inside")->insert_in_place(item);
    sounds::play_sound("basketball_score_" + std::to_string(engine::random_int(1, 3)));
    create_chain(table, "net", table.part("net_front"),
                 {{.x_scale = 1.05f, .y_scale = 0.8f, .time = 125, .delay = 100},
                  {.x_scale = 1, .y_scale = 1, .time = 125}});
    item.create_transition("drop", item, {.y = how.ground, .time = 250, .shape = engine::easings::in_sine,
                                          .on_complete = while_alive(table, item, [&table, &item, how] {
                                              on_the_ground(table, item, how);
                                          })});
}

point hoop_of(const room_item& table, float ground) {
    const insert_bounds& bounds = *table.control_data.insert_bounds;
    return {bounds.x.value_or(0), bounds.drop_y.value_or(ground + bounds.drop_y_offset.value_or(-5))};
}

// A ball that comes down behind heroes or things rolls on until it is seen.
float roll_from(const room_item& table, const room_item& ball, point landed) {
    constexpr int far = -400;
    constexpr float tail = 25;             // so far reaches one beyond its hero's outline
    const room_object& room = *table.room_ref;
    const point from = ball.to_content({});
    const auto is_hidden = [&](int roll) {
        const point to = table.to_content({landed.x + float(roll), landed.y});
        const engine::box at_rest = moved(ball.bounds_without_shadow(), {to.x - from.x, to.y - from.y});
        float hidden = 0;
        for (const hero_item* hero : room.heroes.character_objects.all()) {
            if (hero->in_inventory || floor_depth(room, *hero) <= to.y) continue;
            engine::box drawn = hero->bounds_without_shadow();
            if (hero->get_char_direction() < 0) drawn.x_min -= tail;  // he looks to the right
            else drawn.x_max += tail;
            hidden += hidden_part(at_rest, drawn);
        }
        return hidden > 0.5f || depth_of_cover(room, ball, at_rest, to.y);
    };
    int roll = engine::random_int(-75, 20);
    while (roll > far && is_hidden(roll)) roll -= 10;
    return float(roll);
}

void fly_to_hoop(room_item& table, room_item& item, float ground) {
    const point hoop = hoop_of(table, ground);
    const point below = table.room_ref->layer("floor")->to_local(table.to_content({hoop.x, ground}));
    const float roll = item.bounce.present() ? roll_from(table, item, {hoop.x, ground}) : 0;
    const throw_in how{hoop.y, ground, below.x + roll, std::copysign(std::abs(roll) * 0.5f + 40, roll)};

    item.p_x = how.roll_to, item.p_y = below.y;
    if (item.bounce.present()) item.save_param("rotation", item.part("ball").rotation + how.spin);
    table.insert_in_place(item);
    item.move_to(&table, room_item::stay::in_passing);
    item.busy = true;
    item.dropping = true;
    item.cancel_transition("drop_x");
    item.create_transition("drop", item,
                           {.x = hoop.x, .y = hoop.y, .time = 5 * std::hypot(item.x - hoop.x, item.y - hoop.y),
                            .shape = engine::easings::out_sine,
                            .on_complete = while_alive(table, item, [&table, &item, how] {
                                through_the_net(table, item, how);
                            })});
}

}  // namespace

void add_basket_table_functions(room_item& table) {
    table.insert_item = [&table](room_item& item, const insert_request& request) -> insert_answer {
        if (item.as_hero() || !table.layer("inside") || !table.accepts(item) || table.items.contains(item.idx)) {
            utils::print_debug("GYM FUNCTIONS", "not through the net", item.idx);
            return {};
        }
        const insert_bounds& bounds = *table.control_data.insert_bounds;
        const engine::box& band = bounds.inside().box;
        const float anywhere = float(engine::random_int(int(band.y_min), int(band.y_max)));
        const float ground = item.bounce.present() ? bounds.y.value_or(anywhere) : band.y_max + 1;
        const bool at_once = request.no_anim || request.layer;
        const point hoop = hoop_of(table, ground);
        if (at_once) return {insert_answer::to_floor, table.to_content({hoop.x, ground})};
        if (!request.check_only) fly_to_hoop(table, item, ground);
        return {insert_answer::inserted, table.to_content(hoop)};
    };
}

}  // namespace gym
