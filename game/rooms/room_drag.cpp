#include "game/rooms/room_drag.hpp"

#include <algorithm>
#include <cmath>

#include "engine/held_touch.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/rooms/bins_and_doors.hpp"
#include "game/rooms/debug_draw.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/falls.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"

using engine::point;

namespace {
constexpr float edge_speed = 5, hero_edge_speed = 10;  // points a step

struct lifted_from : engine::mortal {
    point finger;                // in the room
    std::optional<point> place;  // there, too; absent: it was handed out, or stood on the shelf
    std::optional<float> depth, turned;
    int pos;
};
}

void room_drag::listen_to(room_item& item) {
    if (!item.is_moveable && !item.is_snapable) return;
    item.on_move = [this, &item](const item_event& event) {
        if (item.is_moveable) on_moveable_item_event(event);
        else on_snapable_item_event(event);
        if (!event.moved()) debug_draw::clear();
        finger_ = event;
        finger_.phase = engine::touch_phase::moved;
        room_at_ = room_.to_content({});
    };
    item.on_limit_reached = [this, &item](const drag_limits& limits) { limit_reached(item, limits); };
}

// ---- at the edge of the screen ----

void room_drag::limit_reached(room_item& item, const drag_limits& limits) {
    if (!limits.x_min && !limits.x_max) return move_room(false);
    hero_item* hero = item.as_hero();
    const float speed = (hero ? hero_edge_speed : edge_speed) * limits.procent_reached;
    move_room(true, limits.x_max ? -speed : speed);
    if (hero) hero->x_scale = (limits.x_max ? -1 : 1) * std::abs(hero->x_scale);  // towards what comes into view
}

void room_drag::move_room(bool on, float speed) {
    room_wrapper& wrapper = room_.wrapper_ref;
    wrapper.update_room = on;
    room_speed_ = on ? speed : 0;
    if (on) wrapper.stop_slideout(true);
    else room_.slide_touch_ended();
}

// What passes beneath a still finger is noticed like what it moves to.
void room_drag::update_move() {
    if (room_speed_ != 0) room_.wrapper_ref.move(room_speed_);
    const room_item* carried = room_.heroes.eyes_follow_object.get();
    if (carried && carried->is_focus && carried == finger_.item && room_.to_content({}) != room_at_)
        finger_.item->take_touch(finger_);
}

// ---- carrying ----

void room_drag::take_out(room_item& item, bool dragged) {
    item.reorder_y.reset();
    if (room_item* holder = item.parent_obj.get()) {
        holder->on_remove(item, dragged);
        item.on_remove_from(*holder);
        item.move_to(&room_, room_item::stay::in_passing);
        holder->after_remove(item, dragged);
        item.after_remove_from(*holder);
    }
    item.move_to(&room_);
}

void room_drag::lift(room_item& item) {
    item.cancel_transition("drop");
    item.cancel_transition("drop_x");
}

// What is pulled out of something deep is seen in it until its foot is over the rim, or beside it.
bool room_drag::is_below_rim(const room_item& item) const {
    const room_item* holder = room_.find(item.prev_parent);
    if (!holder || item.parent() != holder->layer("inside")) return false;
    const auto& [bounds, snap] = std::tie(holder->control_data.insert_bounds, holder->control_data.snap_bounds);
    return bounds && bounds->drop_y && item.y > *bounds->drop_y && snap &&
           holder->measure(*snap).box.contains(item.to_content({}));
}

// What still falls is as good as there.
static void remember_place(const room_object& room, room_item& item, const item_event& event) {
    lifted_from* known = item.owned<lifted_from>();
    lifted_from& from = known ? *known : item.own<lifted_from>();
    from.finger = room.to_local({event.x_start, event.y_start});
    const point rests{item.p_x.value_or(item.x), item.p_y.value_or(item.y)};
    from.place.reset();
    if (item.held_by && !item.handed_out) from.place = room.to_local(item.parent()->to_content(rests));
    from.depth = item.reorder_y, from.turned = item.p_r, from.pos = item.pos;
}

void room_drag::forget_place(room_item& item) {
    if (auto* from = item.owned<lifted_from>()) from->place.reset();
}

void room_drag::on_moveable_item_event(const item_event& event) {
    room_item& item = *event.item;
    if (event.began()) {
        remember_place(room_, item, event);
        lift(item);
        take_out(item, true);
        pulled_out_ = nullptr;
        if (is_below_rim(item)) pulled_out_ = item;
        else room_.layer("front0")->insert_in_place(item);
        item.in_bin = nullptr;
    } else if (event.moved()) {
        if (pulled_out_ == &item && !is_below_rim(item)) {
            pulled_out_ = nullptr;
            room_.layer("front0")->insert_in_place(item);
        }
        if (tavrin_settings.debug_draw) calc_drop_point(room_, item, {.check_only = true});
        if (!item.as_hero()) item.in_bin = event.is_back ? nullptr : check_bins(room_, item, {event.x, event.y});
    } else {
        release(item, event);
    }
}

// Some things lie on the floor; the others stand, unless their on_drop has just turned them.
static void lay_down(room_item& item, bool was_turned, bool no_anim) {
    const float standing = was_turned ? item.rotate_group->rotation : item.fixed_rotation.value_or(0);
    item.p_r = item.lies_down() ? item.lying_angle() : standing;
    if (no_anim) {
        item.cancel_transition("rotate");
        item.rotate_group->rotation = *item.p_r;
    } else {
        item.create_transition("rotate", *item.rotate_group,
                               {.rotation = *item.p_r, .time = 200, .shape = engine::easings::out_sine});
    }
}

bool room_drag::is_back(const room_item& item, const item_event& event) const {
    constexpr float up = 15;
    if (event.forced) return false;
    if (!item.was_moved) return true;
    const lifted_from* from = item.owned<lifted_from>();
    if (!from || !from->place) return false;
    const point to = room_.to_local({event.x, event.y}), way{to.x - from->finger.x, to.y - from->finger.y};
    return std::abs(way.x) <= engine::lift_rolls && way.y <= engine::lift_rolls && way.y >= -up;
}

// There again, before and behind the same others. What a container took back isn't on the floor; absent: it was carried
// away, or isn't taken back.
std::optional<landing> room_drag::put_back(room_item& item, const item_event& event) {
    const lifted_from* from = item.owned<lifted_from>();
    if (!event.is_back || !from || !from->place) return {};
    item.reorder_y = from->depth, item.p_r = from->turned;
    const int latest = std::exchange(item.pos, from->pos);
    if (item.prev_parent.empty()) {
        const point place = room_.to_content(*from->place);
        return landing{.y = place.y, .x = place.x};
    }
    room_item* holder = room_.find(item.prev_parent);
    if (holder && holder->drop_check &&
        holder->insert_item(item, insert_request{.back = true}).result == insert_answer::inserted)
        return landing{.on_floor = false};
    item.reorder_y.reset(), item.pos = latest;
    return {};
}

// What has stood up in the hand falls over about its middle. Near to where it lay it comes to lie as far from there as
// the finger has moved, wherever that has gripped it.
static point falls_over(const room_object& room, const room_item& item, const item_event& event) {
    constexpr float near = 15, far = 115;  // beyond that only where it is held counts
    const point origin = item.to_content({});
    const float aside = item.turned_bounds(0).centre().x - item.turned_bounds(item.lying_angle()).centre().x;
    const lifted_from* from = item.owned<lifted_from>();
    if (!from || !from->place || !item.prev_parent.empty()) return {aside, 0};
    const point finger = room.to_local({event.x, event.y}), way{finger.x - from->finger.x, finger.y - from->finger.y};
    const point beside = room.to_content({from->place->x + way.x, from->place->y + way.y});
    const float nearness = std::clamp((far - std::hypot(way.x, way.y)) / (far - near), 0.0f, 1.0f);
    return {std::lerp(aside, beside.x - origin.x, nearness), nearness * (beside.y - origin.y)};
}

// Who takes it is asked where it is held.
static landing fall_from_hand(room_object& room, room_item& item, const item_event& event) {
    const landing held = calc_drop_point(room, item, {.no_anim = event.no_anim, .ground = event.ground});
    if (!held.on_floor || !item.lies_down() || event.forced) return held;
    const landing fallen = calc_drop_point(
        room, item, {.check_only = true, .nobody_takes = true, .beside = falls_over(room, item, event)});
    return fallen.on_floor ? fallen : held;
}

landing room_drag::come_down(room_item& item, const item_event& event) {
    const std::optional<landing> lay_there = put_back(item, event);
    landing place = lay_there ? *lay_there : fall_from_hand(room_, item, event);
    const float angle = item.rotate_group->rotation;
    if (!lay_there) item.on_drop(place, event);
    if (place.on_floor) {
        lay_down(item, item.rotate_group->rotation != angle, event.no_anim);
        room_.drop_item(item, place.y, place.x, event.no_anim);
    }
    return place;
}

void room_drag::release(room_item& item, const item_event& event) {
    item.pos = ++room_.moveable_counter;
    if (hero_item* hero = item.as_hero()) {
        // In the next step, so that the shelf or a door can have him instead.
        room_.create_timer(hero->idx + "save", 0, [this, hero = engine::ref<hero_item>(hero)] {
            if (!hero) return;
            if (hero->in_inventory) room_.set_state(hero->idx, nullptr);
            else hero->save();
        });
    } else if (come_down(item, event).on_floor || !item.dont_save_me) {
        item.save();
    }
}

// ---- what flies back ----

void room_drag::set_home(room_item& item, engine::group& parent, point at) {
    item.disown<home>();
    home& place = item.own<home>();
    place.parent = parent;
    place.x = at.x, place.y = at.y;
}

void room_drag::on_snapable_item_event(const item_event& event) {
    room_item& item = *event.item;
    if (event.began()) {
        lift(item);
        const home* known = item.owned<home>();
        if (item.parent() && !(known && known->parent))  // the first time, or what it belonged to was exchanged
            set_home(item, *item.parent(), {item.x, item.y});
        room_.layer("front0")->insert_in_place(item);
        item.move_to(&room_, room_item::stay::in_passing);
    } else if (event.ended()) {
        fly_home(item);
    }
}

// Those that stand equally deep come to lie before and behind each other as the room was laid out.
static void stand_as_at_first(const room_object& room, const room_item& item) {
    for (const item_placement& placement : room.layout.room_items_def)
        if (room_item* other = room.find(placement.name); other && other->parent() == item.parent()) other->to_front();
    item.parent_obj->reorder_items(item.idx, item.y);
}

void room_drag::fly_home(room_item& item) {
    home* place = item.owned<home>();
    if (!place || !place->parent) return;
    const point to = item.parent()->to_local(place->parent->to_content({place->x, place->y}));
    const float time = std::sqrt(std::hypot(to.x - item.x, to.y - item.y)) + 250;
    item.p_x = place->x, item.p_y = place->y;
    item.before_snap(time);
    item.create_transition("drop", item,
                           {.x = to.x,
                            .y = to.y,
                            .time = time,
                            .shape = with_landing_sounds(item, engine::easings::out_sine),
                            .on_complete = [this, &item, place] {
                                item.move_to(item.parent_obj.get(), room_item::stay::in_passing);
                                if (place->parent) place->parent->insert(item);
                                item.x = place->x, item.y = place->y;
                                item.on_snap();
                                if (item.parent_obj) stand_as_at_first(room_, item);
                            }});
}
