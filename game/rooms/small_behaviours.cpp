#include "game/rooms/small_behaviours.hpp"

#include <cmath>
#include <numbers>
#include <set>

#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

// ---- a lamp: a tap switches it, and it swings towards the finger ----

void swing_towards(game_object& owner, engine::group& hanging, float x, float angle) {
    if (hanging.to_content({0, 100}).x >= x) angle = -angle;
    auto squash = [&owner, &hanging, name = "squash_" + hanging.name](engine::transition_params how) {
        owner.create_transition(name, hanging, std::move(how));
    };
    squash({.y_scale = 0.95f, .time = 100, .shape = engine::easings::out_sine, .on_complete = [squash] {
                squash({.y_scale = 1, .time = 1250, .shape = engine::easings::out_elastic});
            }});
    auto swing = [&owner, &hanging, name = "swing_" + hanging.name](engine::transition_params how) {
        owner.create_transition(name, hanging, std::move(how));
    };
    auto settle = [swing] { swing({.rotation = 0, .time = 2500, .shape = engine::easings::out_elastic}); };
    auto back = [swing, angle, settle] {
        swing({.rotation = -0.9f * angle, .time = 450, .shape = engine::easings::in_out_sine, .on_complete = settle});
    };
    swing({.rotation = angle, .time = std::abs(angle - hanging.rotation) * 50, .shape = engine::easings::out_sine,
           .on_complete = back});
}

void add_ceiling_light_functions(room_item& lamp) {
    lamp.turn = [&lamp](bool on) {
        lamp.is_on = on;
        if (auto* shine = lamp.item("shine")) shine->visible = on;
        lamp.report();
    };
    lamp.on_touch = [&lamp](const item_event& event) {
        if (!event.began()) return;
        lamp.turn(!lamp.is_on);
        sounds::play_sound(lamp.is_on ? "bulb_on" : "bulb_off");
        if (engine::group* shade = lamp.layer("main"); shade && !lamp.dont_swing)
            swing_towards(lamp, *shade, event.x, lamp.swing_amount);
        lamp.remember("turn", lamp.is_on);
    };
    if (auto* shine = lamp.item("shine")) shine->touchable = false;  // who taps the lit wall doesn't mean the lamp
    lamp.turn(false);
}

// ---- a picture: the finger tilts it, and it springs back upright ----

namespace {

struct tilt {
    float angle = 0;                       // of the finger, degrees
    int direction = 0;
    bool may_sound = true;
    engine::play_id sound;
};

float finger_angle(const room_item& picture, const item_event& event) {
    const point at = picture.parent()->to_local({event.x, event.y});
    return std::atan2(at.y - picture.y, at.x - picture.x) * 180 / std::numbers::pi_v<float>;
}

void turn_picture(room_item& picture, tilt& state, float angle) {
    const float step = std::remainder(angle - state.angle, 360.0f);
    state.angle = angle;
    picture.rotation = std::clamp(picture.rotation + step, -picture.rotation_limit, picture.rotation_limit);

    const int direction = step == 0 ? (state.direction ? state.direction : 1) : step < 0 ? -1 : 1;
    if (direction != state.direction) state.may_sound = true;
    state.direction = direction;
    if (std::abs(step) <= 1 || !state.may_sound) return;
    sounds::play_full_sound(state.sound, "picture_move");
    state.may_sound = false;
}

}  // namespace

void add_wall_rotate_functions(room_item& picture) {
    tilt& state = picture.own<tilt>();
    picture.touch_must_end = true;
    picture.on_touch = [&picture, &state](const item_event& event) {
        const float angle = finger_angle(picture, event);
        if (event.began()) {
            picture.cancel_transition("slide_back");
            state.angle = angle;
            picture.on_began();
        } else if (event.moved()) {
            turn_picture(picture, state, angle);
        } else {
            if (std::abs(picture.rotation) > 10) sounds::play_sound("picture_release");
            picture.create_transition(
                "slide_back", picture,
                {.rotation = 0, .time = 2500, .shape = engine::easings::out_elastic, .on_complete = [&picture] {
                     picture.on_slide_back();
                 }});
            picture.on_ended();
            picture.report();
        }
    };
}

// ---- a stack: each piece catches the next one above itself ----

namespace {

struct stack_piece {
    engine::ref<room_item> top, bottom;
    float catches_until = 0;               // the lower edge of its snap area when it lies alone
    bool waits_for_restore = false;        // links made while the room is built would be made twice
};

void catch_above(room_item& piece) {
    std::set<room_item*> seen;
    room_item* lowest = &piece;
    while (lowest->owned<stack_piece>()->bottom && seen.insert(lowest).second)
        lowest = lowest->owned<stack_piece>()->bottom.get();
    seen.clear();
    float edge = lowest->owned<stack_piece>()->catches_until;
    for (room_item* next = lowest; next && seen.insert(next).second; next = next->owned<stack_piece>()->top.get()) {
        area& snap = *next->control_data.snap_bounds->shape;
        snap = area(engine::box{snap.box.x_min, snap.box.y_min, snap.box.x_max, edge});
        edge -= next->control_data.insert_bounds->y.value_or(0);
    }
}

void link(room_item& lower, room_item& upper, bool on) {
    lower.container_is_full = on;
    lower.owned<stack_piece>()->top = on ? &upper : nullptr;
    upper.owned<stack_piece>()->bottom = on ? &lower : nullptr;
    for (room_item* piece : {&upper, &lower}) catch_above(*piece);
    for (room_item* piece : {&upper, &lower}) piece->child_bounds_recalc();
}

}  // namespace

void add_multi_stack_insert_functions(room_item& piece) {
    if (!piece.control_data.snap_bounds || !piece.control_data.insert_bounds || !piece.control_data.snap_bounds->shape)
        throw std::runtime_error(piece.id + " stacks, but has no snap_bounds and insert_bounds");
    stack_piece& state = piece.own<stack_piece>();
    state.catches_until = piece.control_data.snap_bounds->shape->box.y_max;
    state.waits_for_restore = !piece.room_ref->get_state(piece.idx).is_null();

    auto is_like = [&piece](const room_item& other) {
        return other.stack_kind == piece.stack_kind && other.owned<stack_piece>();
    };
    piece.cant_insert = [&piece, is_like](room_item& other) {
        return is_like(other) && !piece.layer("inside")->children().empty();
    };
    piece.after_insert = [&piece, &state, is_like](room_item& other) {
        if (!state.waits_for_restore && is_like(other)) link(piece, other, true);
    };
    piece.on_remove = [&piece, &state, is_like](room_item& other, bool dragged) {
        if (dragged && !state.waits_for_restore && is_like(other)) link(piece, other, false);
    };
    piece.before_restore = [&state] { state.waits_for_restore = false, state.bottom = state.top = nullptr; };
    piece.on_destroy = [&piece] { piece.room_ref->set_state(piece.idx, nullptr); };
}
