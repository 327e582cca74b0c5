#include "game/rooms/item_touch.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/rooms/bins_and_doors.hpp"
#include "game/rooms/finger_reach.hpp"
#include "game/rooms/gaps.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"

using engine::point;
using engine::touch_phase;

namespace {

// Points and ms that tell one gesture from another.
constexpr float push_distance = 10, swipe_angle = 20;
constexpr double press_time = 500;

point finger(const item_event& e) { return {e.x, e.y}; }

bool is_swipe(const item_event& e) {
    const float dx = std::abs(e.x - e.x_start), dy = std::abs(e.y - e.y_start);
    return is_stroke(e) && dy < dx * std::tan(swipe_angle * std::numbers::pi_v<float> / 180);
}

// A thing that lies down stands up in the hand. How far that would take the touched spot away from the finger.
point swing(room_item& item, point finger) {
    engine::group& turning = *item.rotate_group;
    const point spot = turning.to_local(finger);
    const float lying = std::exchange(turning.rotation, 0.0f);
    const point upright = turning.to_content(spot);
    turning.rotation = lying;
    return {upright.x - finger.x, upright.y - finger.y};
}

// It has a gesture of its own, which a sideways swipe may be part of.
bool keeps_touch(const room_item& item, const engine::display_object& part) {
    if (item.dont_allow_room_scroll) return true;
    return item.part_data(part.name).value("dont_allow_room_scroll", false);
}

}  // namespace

bool item_touch::handle(item_event event) {
    const bool is_carried = item_.is_moveable || item_.is_snapable;
    const bool is_aimed = event.began() && !event.forced && !event.real_target;
    const point at = finger(event);
    if (is_aimed && (is_seen_through(item_, at) || (is_carried && is_behind_front(item_, at)))) return false;
    const utils::risky_step step("touch " + item_.idx);
    event.item = &item_;
    if (!event.part) event.part = &item_;
    if (event.began()) began_ = engine::clock::game_ms(), touch_began_ = nullptr;
    event.held_ms = engine::clock::game_ms() - began_;
    if (event.began() && !event.forced && item_.enabled) item_.room_ref->wrapper_ref.stop_slideout();
    if (!event.forced && !item_.heeds_fingers()) return !item_.room_ref->wrapper_ref.edit_mode;
    if (is_carried) carried(event);
    else fixed(event);
    return true;
}

// ---- items that can be carried ----

void item_touch::carried(item_event& event) {
    item_.cancel_transition("grab");
    if (event.began()) pressed_at_ = item_.to_content({});
    const bool waits = item_.picked_on_move();
    if (waits) {
        if (event.began()) {
            if (!event.forced) engine::touch::set_focus(event.part, event.finger);
            touch_began_ = event.part;
            item_.touch_began(event);
        } else if (event.moved() && touch_began_ && !item_.is_focus) {
            switch (item_.pick_up(event, is_lift(event))) {
                case room_item::pick::not_yet: break;
                case room_item::pick::never: touch_began_ = nullptr; return;
                case room_item::pick::now:
                    item_.is_focus = event.part;
                    event.phase = touch_phase::began;
            }
        } else if (event.ended() && touch_began_) {
            touch_began_ = nullptr;
            if (item_.on_tap.present() && !item_.was_moved) {
                item_.on_tap(event);
                tapped();
            }
            item_.touch_over(event);
        }
    }
    if (event.began() && (!waits || item_.is_focus)) picked_up(event);
    if (!item_.is_focus) return;

    if (!item_.was_moved) item_.was_moved = event.forced || is_lift(event);
    event.is_back = item_.room_ref->drag.is_back(item_, event);
    if (event.moved()) dragged(event);
    else if (event.ended()) released(event);
}

void item_touch::picked_up(const item_event& event) {
    room_object& room = *item_.room_ref;
    if (!event.forced) {
        engine::touch::set_focus(event.part, event.finger);
        room.heroes.eyes_follow_object = item_;
    }
    item_.is_focus = event.part;
    item_.is_at_work = false;
    item_.was_moved = item_.picked_on_move();
    item_.set_shadow(false);
    prev_pos_ = item_.content_bounds().centre();
    item_.prev_parent = item_.parent_idx;

    // The spot that was pressed comes to the finger, also when finger or item have moved since.
    const point origin = item_.to_content({}), turned = event.no_anim ? point{} : swing(item_, finger(event));
    const point away{turned.x + origin.x - pressed_at_.x + event.x_start - event.x,
                     turned.y + origin.y - pressed_at_.y + event.y_start - event.y};
    lay_at_ = room.to_local(origin), lay_turned_ = item_.rotate_group->rotation;
    grab_ = {event.x - origin.x, event.y - origin.y};
    finger_way_ = {event.x, event.y, event.x, event.y};
    if (event.no_anim) item_.rotate_group->rotation = 0;
    else
        item_.create_transition("rotate", *item_.rotate_group,
                                {.rotation = 0, .time = 200, .shape = engine::easings::out_sine});

    const sound_names sounds = item_.parent_obj && !item_.parent_obj->pick_sound.empty() ? item_.parent_obj->pick_sound
                                                                                         : item_.pick_sound;
    item_.on_move(event);
    item_.on_touch(event);
    if (event.forced) return;
    item_.create_transition("grip", item_, {.numbers = {{&grab_.x, grab_.x + away.x}, {&grab_.y, grab_.y + away.y}},
                                            .time = 200, .shape = engine::easings::out_sine});
    item_.create_transition("follow", item_, {.x = -away.x, .y = -away.y, .time = 200,
                                              .shape = engine::easings::out_sine, .relative = true});
    item_.create_transition("touch_inflate", item_, {.x_scale = std::copysign(1.05f, item_.x_scale), .y_scale = 1.05f,
                                                     .time = 200, .shape = engine::easings::in_sine});
    if (!sounds.empty()) sounds::stop_play_sound(item_.pick_drop_sound_channel, sounds.any());
}

void item_touch::dragged(item_event& event) {
    item_.cancel_transition("follow");
    point to{event.x - grab_.x, event.y - grab_.y};
    drag_limits reached;
    if (!event.dont_check_limit) {
        finger_way_.include({event.x, finger_way_.y_min});
        const engine::box within = reach();
        reached.x_min = to.x < within.x_min, reached.x_max = to.x > within.x_max;
        reached.y_min = to.y < within.y_min, reached.y_max = to.y > within.y_max;
        to = {std::clamp(to.x, within.x_min, std::max(within.x_min, within.x_max)),
              std::clamp(to.y, within.y_min, std::max(within.y_min, within.y_max))};
        item_.on_move(event);
    }
    if (engine::group* around = item_.parent()) {
        const point place = around->to_local(to);
        item_.x = place.x, item_.y = place.y;
    }
    if (item_.is_at_work) reached.x_min = reached.x_max = false;
    const bool at_edge = reached.x_min || reached.x_max;
    if (at_edge != limit_reached_) {
        limit_reached_ = at_edge;
        item_.on_limit_reached(reached);
    }
    event.limit_reached = at_edge;
    item_.on_touch(event);
}

// Where it was picked up is never too far, and an edge holds only what is pushed towards it: fingers tremble.
engine::box item_touch::reach() const {
    const float lift = item_.as_hero() ? 0 : engine::content_height / 2 - item_.room_ref->wrapper_ref.y;
    const float picked_up = finger_way_.y_min - grab_.y;
    return {std::min(limits_.x_min + utils::get_left_safe_offset(), finger_way_.x_max - push_distance - grab_.x),
            std::min(limits_.y_min, picked_up),
            std::max(limits_.x_max - utils::get_right_safe_offset(), finger_way_.x_min + push_distance - grab_.x),
            std::max(limits_.y_max - lift, picked_up)};
}

void item_touch::released(item_event& event) {
    room_object& room = *item_.room_ref;
    if (!event.forced) room.heroes.eyes_follow_object = nullptr;
    item_.is_focus = nullptr;
    item_.cancel_timer("offset");

    for (auto motion : {"grip", "follow", "touch_inflate"}) item_.cancel_transition(motion);
    const point swollen{std::abs(item_.x_scale), std::abs(item_.y_scale)};
    item_.x_scale = std::copysign(1.0f, item_.x_scale);
    item_.y_scale = 1;
    if (!item_.was_moved) lie_as_before();

    item_.dont_inflate = false;
    const bool told = room.feeding.give_to_hand(item_, event);
    if (!item_.is_food) item_.on_move(event);
    limit_reached_ = false;
    item_.on_limit_reached(drag_limits{});
    if (!told) item_.on_touch(event);
    if (item_.is_food && !item_.busy) item_.on_move(event);  // it isn't being eaten
    shut_bins(room);
    if (!item_.alive()) return;

    if (!item_.parent_obj || !item_.parent_obj->hide_shadows) item_.set_shadow(true, true);
    if (!event.forced && !item_.dont_inflate) {
        const point rests{item_.x_scale, item_.y_scale};  // smaller in some containers
        item_.x_scale = std::copysign(swollen.x, rests.x), item_.y_scale = swollen.y;
        item_.create_transition("touch_inflate", item_, {.x_scale = rests.x, .y_scale = rests.y, .time = 200,
                                                         .shape = engine::easings::in_sine});
    }
    if (!event.forced) pay_for_drag();
    item_.handed_out = item_.was_moved = false;
}

// A tap has begun to stand it up, but nobody carries it. Containers measure what stands, also to lay it down again.
void item_touch::lie_as_before() {
    const point place = item_.parent()->to_local(item_.room_ref->to_content(lay_at_));
    item_.x = place.x, item_.y = place.y;
    item_.cancel_transition("rotate");
    item_.rotate_group->rotation = item_.prev_parent.empty() ? lay_turned_ : 0;
}

// ---- items that stay where they are ----

void item_touch::fixed(item_event& event) {
    if (event.began()) {
        if (!event.forced) engine::touch::set_focus(event.part, event.finger);
        item_.is_focus = event.part;
        item_.was_moved = outside_bounds_ = false;
        if (item_.dont_allow_room_scroll_after_ms)
            item_.create_timer("force_touch", *item_.dont_allow_room_scroll_after_ms,
                               [this, event] { pressed_long(event); });
        return;
    }
    if (!item_.is_focus) return;

    if (event.moved()) {
        if (!item_.was_moved && !keeps_touch(item_, *event.part)) {
            if (is_swipe(event)) {
                item_.cancel_timer("force_touch");
                item_.is_focus = nullptr;
                return engine::touch::hand_on(event, item_.room_ref->wrapper_ref.back());
            }
            if (!is_stroke(event) && event.held_ms <= press_time) return;
        }
        if (!item_.was_moved) {
            item_.cancel_timer("force_touch");
            item_.was_moved = true;
            event.phase = touch_phase::began;
        }
        item_.on_touch(event);
        if (!finger_reach(*event.part).contains(finger(event))) outside_bounds_ = true;
        return;
    }

    item_.cancel_timer("force_touch");
    if (item_.on_touch.present() && (!outside_bounds_ || (item_.was_moved && item_.touch_must_end))) {
        if (!item_.was_moved) {
            item_event tap = event;
            tap.phase = touch_phase::began;
            tap.not_moved = true;
            item_.on_touch(tap);
        }
        item_.on_touch(event);
        tapped();
    }
    item_.was_moved = false;
    item_.is_focus = nullptr;
}

void item_touch::pressed_long(const item_event& event) {
    if (!item_.is_focus || item_.was_moved) return;
    const bool usually = std::exchange(item_.dont_allow_room_scroll, true);
    item_event now = event;
    now.phase = touch_phase::moved;
    fixed(now);
    item_.dont_allow_room_scroll = usually;
}

// ---- fractions of a coin: more for what rested longer, and for what was carried farther ----

void item_touch::tapped() {
    const double now = engine::clock::game_ms();
    double& rooms = item_.room_ref->last_coins_progress_time;
    economy::earn(std::clamp((now - item_.last_coins_progress_time - 250) / 1e6, 0.0005, 0.006) +
        std::clamp((now - rooms - 250) / 5e5, 0.0005, 0.004));
    item_.last_coins_progress_time = rooms = now;
}

void item_touch::pay_for_drag() {
    const double now = engine::clock::game_ms();
    const double rested = std::clamp((now - item_.last_coins_progress_time - 250) / 1e6, 0.0, 0.01);
    const double carried = std::clamp(distance(item_.content_bounds().centre(), prev_pos_) / 1e5, 0.0, 0.02);
    economy::earn(std::clamp(rested + carried + (item_.parent_idx != item_.prev_parent ? 0.005 : 0), 0.001, 0.02));
    item_.last_coins_progress_time = now;
}

// ---- how far it can be carried ----

void item_touch::set_bounds() {
    const bool hero = item_.as_hero();
    const engine::box screen = engine::screen::play_area(), drawn = item_.turned_bounds(0);
    const point offset = item_.get_origin_offset(drawn);
    const float left_margin = tavrin_settings.ui_direction == "vertical" ? 54 : 10, margin = 10;
    limits_ = {screen.x_min + drawn.width() / 2 + offset.x + left_margin, screen.y_min + offset.y,
               screen.x_max - drawn.width() / 2 + offset.x - margin,
               screen.y_max - drawn.height() / 2 + offset.y - margin};
    if (hero) {
        limits_.y_max = screen.y_max - margin - 4 + (item_.room_ref->wrapper_ref.inventory_open ? 25 : 0);
        limits_.y_min += 70;
    }
    // What lies on the floor reaches less far below its origin than it does in the hand, or farther.
    item_.limit_y_max = limits_.y_max;
    if (item_.lies_down()) *item_.limit_y_max += drawn.y_max - item_.turned_bounds(item_.lying_angle()).y_max;
}
