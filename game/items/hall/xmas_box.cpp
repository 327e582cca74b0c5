/*
 * Flies the tree's decorations between a box and their places along an ellipse. The constructor
 * learns each place from where the picture stands, then hides the picture at the box. open()
 * starts a flight, fly() moves those still under way once a frame, and arrive() ends it for each;
 * until flying_ falls, another open() does nothing. The box picture changes at the start of an
 * opening but at the end of a closing.
 */
#include "game/items/hall/xmas_box.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/clock.hpp"
#include "engine/events.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_item.hpp"

namespace hall {

using engine::point;

namespace {

constexpr auto slowest_first = {11, 4, 5, 9, 6, 10, 3, 7, 1, 8, 2, 12};
constexpr float box_angle = 310, vanish_angle = 280;
constexpr float pace = 5.0f / 16.667f;  // points a ms

// Their path is an ellipse round the tree; angles run from its lowest point to the right.
constexpr float path_width = 75, path_height = 105, path_y = -80;
constexpr float radian = std::numbers::pi_v<float> / 180;

// Angle 0 is (0, 25), 90 is (75, -80) and 180 is the top at (0, -185), as y grows downwards.
point on_path(float angle) {
    return {path_width * std::sin(angle * radian), path_height * std::cos(angle * radian) + path_y};
}

float angle_of(point place) {
    const float angle = std::atan2(place.x / path_width, (place.y - path_y) / path_height) / radian;
    // atan2 gives -180 to 180: the left point (-75, -80) comes out as -90 and becomes 270, so that
    // places compare with box_angle.
    return angle < 0 ? angle + 360 : angle;
}

// How far one turns on the path by a step of so many points.
float turn(float angle, float step) {
    auto turned = [step](float at) {
        return step / (radian * std::hypot(path_width * std::cos(at * radian), path_height * std::sin(at * radian)));
    };
    // One point is about 0.76 degrees at the bottom but 0.55 at the sides, so the rate is taken
    // half way through the step.
    return turned(angle + turned(angle) / 2);
}

void put(engine::display_object& object, point place) { object.x = place.x, object.y = place.y; }

}  // namespace

xmas_box::xmas_box(room_item& tree) : tree_(tree) {
    for (int number : slowest_first) {
        auto* picture = tree.item("decoration_" + std::to_string(number));
        if (!picture) continue;
        // The first gets 1.2 and a twelfth 3.4; a missing picture leaves no gap in the speeds.
        const float speed = 1 + float(decorations_.size() + 1) / 5;
        // The place must be read before put() moves the picture to the box.
        decorations_.push_back({*picture, speed, angle_of({picture->x, picture->y}), box_angle});
        put(*picture, on_path(box_angle));
        picture->set_scale(0.4f);
        picture->alpha = 0;
    }
}

void xmas_box::open(bool on) {
    if (flying_) return;
    flying_ = true;
    open_ = on;
    tree_.part("tree_touch").touchable = !on;
    if (on) show(true);
    for (decoration& one : decorations_) {
        one.arrived = one.hiding = false;
        // A running float would go on setting y against the flight.
        engine::cancel_transitions(one.picture, "float");
    }
    // Without this the first step would cover all the time since the last flight.
    last_step_ = engine::clock::game_ms();
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { fly(); });
    sounds::play_sound(on ? "present_open" : "present_close");
}

void xmas_box::show(bool open) {
    auto &before = tree_.part(open ? "box_closed" : "box_opened");
    auto &now = tree_.part(open ? "box_opened" : "box_closed");
    before.visible = false;
    now.visible = true;
    smoke(tree_, {before.x, before.y - 5});
    now.x_scale = 1, now.y_scale = 0.5f;
    tree_.create_transition("open_bounce", now, {.y_scale = 1, .time = 750, .shape = engine::easings::out_elastic});
}

void xmas_box::fly() {
    const double now = engine::clock::game_ms();
    const float step = pace * float(now - std::exchange(last_step_, now));
    // Checked before moving, so the flight ends one frame after the last arrival.
    if (std::ranges::all_of(decorations_, &decoration::arrived)) {
        if (!open_) show(false);
        flying_ = false;
        return engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
    }
    for (decoration& one : decorations_)
        if (!one.arrived) open_ ? fly_out(one, step * one.speed) : fly_back(one, step * one.speed);
}

void xmas_box::fly_out(decoration& one, float step) {
    // Exact equality works because the constructor and arrive() store box_angle itself, and the
    // step below then lowers it.
    if (one.angle == box_angle)
        engine::start_transition(one.picture, {.name = "appear", .alpha = 1, .x_scale = 1, .y_scale = 1, .time = 100,
                                               .shape = engine::easings::in_sine});
    one.angle += turn(one.angle, -step);
    if (one.angle > one.place) return put(one.picture, on_path(one.angle));
    arrive(one, one.place);
    float_about(one);
}

void xmas_box::fly_back(decoration& one, float step) {
    // hiding lets the fade start once, on the first step that begins beyond 280.
    if (one.angle > vanish_angle && !std::exchange(one.hiding, true))
        engine::start_transition(one.picture, {.name = "appear", .alpha = 0, .x_scale = 0.2f, .y_scale = 0.2f,
                                               .time = 60, .shape = engine::easings::in_sine});
    one.angle += turn(one.angle, step);
    if (one.angle < box_angle) return put(one.picture, on_path(one.angle));
    arrive(one, box_angle);
}

void xmas_box::arrive(decoration& one, float angle) {
    one.angle = angle;
    one.arrived = true;
    put(one.picture, on_path(angle));
}

void xmas_box::float_about(decoration& one) {
    // Counts from the y that arrive() has just set, so it has to come after it; the random delay
    // keeps the decorations from floating in step.
    engine::start_transition(one.picture, {.name = "float", .y = one.picture.y - 2.5f, .time = 2000,
                                           .delay = double(engine::random_int(1, 2000)),
                                           .shape = engine::easings::continuous_loop, .iterations = 0});
}

}  // namespace hall
