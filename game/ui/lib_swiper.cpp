/*
 * Follows a finger over a rectangle and tells its strokes as one gesture. The beginning of a touch
 * notes the time and stops the pending timer; its lifting turns the way from start to end into a
 * stroke with duration, distance and direction. Strokes gather in `strokes_` until there are
 * `max_swipes` of them or `notify_time` passes without another touch. `notify` then joins their
 * directions and empties the list.
 */
#include "game/ui/lib_swiper.hpp"

#include <cmath>
#include <numbers>
#include <utility>

#include "engine/display/shapes.hpp"
#include "engine/display/text.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/tavrin_settings.hpp"

namespace {

struct compass_point {
    const char* name;
    float angle;
};
constexpr compass_point quarters[] = {{"n", 0}, {"e", 90}, {"s", 180}, {"w", 270}};
constexpr compass_point halves[] = {{"ne", 45}, {"se", 135}, {"sw", 225}, {"nw", 315}};

// The remainder wraps the difference round the circle: 350 and 10 lie 20 apart, not 340.
float turn_between(float a, float b) { return std::abs(std::remainder(a - b, 360.f)); }

}  // namespace

swipe_detector::swipe_detector(swipe_params params) : params_(std::move(params)) {
    const auto screen = engine::screen::play_area();
    x = params_.x.value_or(screen.centre().x), y = params_.y.value_or(screen.centre().y);
    auto& area =
        add_item<engine::rectangle>("swipe_listener", *this, params_.width > 0 ? params_.width : screen.width(),
                                    params_.height > 0 ? params_.height : screen.height());
    area.tint = {1, 0, 0};
    area.alpha = 0.25f;
    area.visible = tavrin_settings.debug && params_.show;
    area.hit_testable = true;
    area.touch = [this](const engine::touch_event& e) {
        if (!is_held(e)) return true;
        if (params_.touch_callback) params_.touch_callback(e);
        if (e.phase == engine::touch_phase::began) start_time_ = e.time, cancel_timer("notify");
        else if (is_lifted(e)) end_stroke(e);
        return true;
    };
}

void swipe_detector::start(bool flag) { started_ = flag; }

std::string swipe_detector::check_direction(float angle) const {
    // A diagonal wins within less than 22.5 degrees: 30 gives "ne", while exactly 22.5 falls
    // through to "n".
    if (!params_.dont_test_halfs)
        for (auto& point : halves)
            if (turn_between(angle, point.angle) < 22.5f) return point.name;
    const compass_point* nearest = quarters;
    // On a tie the earlier point stays: 45 without the diagonals is "n".
    for (auto& point : quarters)
        if (turn_between(angle, point.angle) < turn_between(angle, nearest->angle)) nearest = &point;
    return nearest->name;
}

void swipe_detector::end_stroke(const engine::touch_event& e) {
    engine::point from{e.x_start, e.y_start}, to{e.x, e.y};
    if (params_.localize) from = to_local(from), to = to_local(to);
    // Screen y grows downwards, so adding 90 turns the angle of atan2 into a bearing: right, 0,
    // becomes 90, and up, -90, becomes 0. Up and left gives -45, which `turn_between` treats as
    // 315.
    const float bearing = std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi_v<float> + 90;
    const float distance = std::hypot(to.x - from.x, to.y - from.y);
    const bool tap = params_.allow_touch && distance <= engine::tap_rolls;
    // Strokes that don't count are kept too, because `notify` needs them to see where the gesture
    // ends.
    strokes_.push_back({e.time - start_time_, distance, tap ? "c" : check_direction(bearing)});
    if (tavrin_settings.debug)
        show_stroke(to_local({e.x_start, e.y_start}), to_local({e.x, e.y}), valid(strokes_.back()));

    if (strokes_.size() >= params_.max_swipes) notify();
    else create_timer("notify", params_.notify_time, [this] { notify(); });
}

bool swipe_detector::valid(const stroke& stroke) const {
    return stroke.duration <= params_.max_time && (stroke.distance >= params_.min_distance || stroke.direction == "c");
}

// The gesture ends with the first stroke that was too slow or too short.
void swipe_detector::notify() {
    std::string direction;
    // The list is emptied before the callback runs, so the next gesture starts from nothing. "e",
    // "e" and a stroke that is too short give "e_e".
    for (auto& stroke : std::exchange(strokes_, {})) {
        if (!valid(stroke)) break;
        if (!direction.empty()) direction += '_';
        direction += stroke.direction;
    }
    // If the very first stroke doesn't count, the callback gets an empty string. While stopped,
    // strokes are still gathered and dropped here.
    if (started_ && params_.on_swipe) params_.on_swipe(direction);
}

void swipe_detector::show_stroke(engine::point from, engine::point to, bool good) {
    auto& line = add<engine::polyline>(std::vector{from, to});
    line.stroke = good ? engine::colour{0, 1, 0} : engine::colour{1, 0, 0};
    line.stroke_width = 2;
    engine::start_transition(line, {.alpha = 0, .time = params_.max_time, .on_complete = [&line] { line.remove(); }});
}

swipe_detector& lib_swiper::new_detector(swipe_params params) {
    auto& group = params.group ? *params.group : engine::stage();
    return group.add<swipe_detector>(std::move(params));
}
