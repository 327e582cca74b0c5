/*
 * Moves a content group inside a clipped window, one step a frame. Fingers and transitions set the
 * content's place directly; `step` compares it with the place of the step before, and derives from
 * the difference the flick speed, the callbacks and whether the view rests. Gliding runs only
 * while no finger, lock or transition holds the content.
 */
#include "engine/display/scroll_view.hpp"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/events.hpp"

namespace engine {

scroll_view::scroll_view(scroll_view_params params) : params_(params) {
    clip_size = {params.width, params.height};
    group& corner = add<group>();
    // The window's own origin is its middle; this group shifts it to the upper left corner.
    corner.x = -params.width / 2, corner.y = -params.height / 2;
    content_ = &corner.add<group>();
    content_->x = params.left, content_->y = params.top;
    last_ = {content_->x, content_->y};
    touch = [this](const touch_event& e) { return on_touch(e); };
    catches = [this](const touch_event& e, const display_object& part) { return catch_finger(e, part); };
    events::each_frame(*this, events::moment::motion, [this] { step(); });
}

void scroll_view::scroll_to(point place, double ms, std::function<void()> done) {
    // Ends a running transition and clears the flick speed, which would otherwise go on gliding
    // once the new transition is over.
    stop();
    moving_ = start_transition(*content_, {.x = place.x, .y = place.y, .time = ms, .shape = easings::out_quad,
                                           .on_complete = std::move(done)});
}

void scroll_view::stop() {
    moving_.cancel();
    speed_ = {};
}

scroll_view::range scroll_view::limits(bool across) const {
    const auto& p = params_;
    const float given = across ? content_width : content_height;
    const box drawn = given > 0 ? box{} : content_->bounds();
    const float length = given > 0 ? given : across ? drawn.x_max : drawn.y_max;
    const float first = across ? p.left : p.top;
    const float last = across ? p.width - p.right - length : p.height - p.bottom - length;
    // With height 400, paddings of 10 and 1000 points of content, the range is -610 to 10. Content
    // of 200 would give 190 as its last place, so the minimum makes both ends 10 and it stays at
    // the top.
    return {std::min(first, last), first};
}

// Beyond its ends the content follows at half the finger's speed.
void scroll_view::drag(float& place, float by, range within) const {
    const bool beyond = place + by < within.low || place + by > within.high;
    place += beyond && params_.bounces ? by / 2 : by;
    if (!params_.bounces) place = std::clamp(place, within.low, within.high);
}

void scroll_view::glide(float& place, float& speed, range within) const {
    place += speed;
    speed *= params_.friction;
    const float inside = std::clamp(place, within.low, within.high);
    if (place != inside) {
        // Each step takes back 15 percent of the overshoot while the speed fades faster than by
        // friction: 10 points beyond the end become 8.5.
        place = params_.bounces ? place + (inside - place) * 0.15f : inside;
        speed = params_.bounces ? speed * 0.7f : 0;
        // The approach only ever gets closer, so it is cut short here; without this the view would
        // be slow to settle.
        if (std::abs(place - inside) < 0.1f && std::abs(speed) < 0.5f) place = inside, speed = 0;
    }
    if (std::abs(speed) < 0.05f) speed = 0;
}

void scroll_view::step() {
    if (!dragging_ && !locked && !moving_.running()) {
        // A resting view skips this, and with it the measuring of its content in `limits`.
        if (params_.horizontal && !resting_) glide(content_->x, speed_.x, limits(true));
        if (params_.vertical && !resting_) glide(content_->y, speed_.y, limits(false));
    }
    const point now = {content_->x, content_->y};
    const point moved = {now.x - last_.x, now.y - last_.y};
    last_ = now;
    way_.add(moved);
    // The mean of the latest moves, so that a finger that stops before it lifts doesn't flick.
    if (dragging_) speed_ = {(speed_.x + moved.x) / 2, (speed_.y + moved.y) / 2};
    if (moved != point{}) {
        resting_ = false;
        on_scroll();
    } else if (!dragging_ && !std::exchange(resting_, true)) {
        // The exchange lets this run once for each coming to rest, not in every quiet frame.
        on_settled();
    }
}

}  // namespace engine
