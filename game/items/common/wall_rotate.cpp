#include <cmath>
#include <numbers>

#include "game/frame/sounds.hpp"
#include "game/items/common/common.hpp"
#include "game/rooms/room_item.hpp"

namespace {

struct tilt {
    float angle = 0;                       // of the finger, degrees
    int direction = 0;
    bool may_sound = true;
    engine::play_id sound;
};

float finger_angle(const room_item& picture, const item_event& event) {
    const engine::point at = picture.parent()->to_local({event.x, event.y});
    return std::atan2(at.y - picture.y, at.x - picture.x) * 180 / std::numbers::pi_v<float>;
}

void turn_picture(room_item& picture, tilt& state, float angle) {
    const float step = std::remainder(angle - state.angle, 360.0f);
    state.angle = angle;
    picture.rotation = std::clamp(picture.rotation + step, -picture.rotation_limit, picture.rotation_limit);

    const int direction = step == 0 ? (state.direction ? state.direction : 1) : step < 0 ? -1 : 1;
    if (direction != state.direction) state.may_sound = true;
    state.direction = direction;
    if (std::abs(step) <= 1 || !state.may_sound || engine::audio::playing(state.sound)) return;
    state.sound = sounds::play_sound("picture_move");
    state.may_sound = false;
}

}  // namespace

void add_wall_rotate_functions(room_item& picture) {
    tilt& state = picture.own<tilt>();
    picture.dont_allow_room_scroll = picture.touch_must_end = true;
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
