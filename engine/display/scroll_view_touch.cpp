// What a finger on a scroll view does: it taps a part, scrolls the view, or pulls the part out.
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/display/scroll_view.hpp"
#include "engine/held_touch.hpp"

namespace engine {

void scroll_view::take_touch(const touch_event& running) { touch::hand_on(running, *this); }

// Whatever a finger touches, the view stops under it; one that strokes along a button scrolls it.
bool scroll_view::catch_finger(const touch_event& e, const display_object& part) {
    if (e.phase == touch_phase::moved) return takes_over(e);
    if (resting_) return false;
    stop();
    // Only when the view was running too fast for the part does it keep the touch for itself;
    // otherwise the part gets it, with the view already stopped.
    if (!way_.is_too_fast_for(part) || !touch(e)) return false;
    // Set after the touch has been handled, because on_touch clears it when a finger begins.
    held_ = way_out(part);
    return true;
}

bool scroll_view::on_touch(const touch_event& e) {
    const point at = to_local({e.x, e.y});
    if (e.phase == touch_phase::began) {
        touch::set_focus(this, e.finger);
        stop();
        dragging_ = true;
        held_ = nullptr, has_scrolled_ = false;
    } else if (dragging_ && held_ && is_pulled_out(e) && pull(held_)(e, has_scrolled_)) {
        // Once the part has taken the finger over, `dragging_` is false, so the later end of the
        // touch doesn't clear a focus that is no longer the view's.
        dragging_ = false;
        stop();
    } else if (dragging_ && !locked) {
        if (params_.horizontal) drag(content_->x, at.x - finger_.x, limits(true));
        if (params_.vertical) drag(content_->y, at.y - finger_.y, limits(false));
    }
    // Kept up to date even while locked, so that unlocking under a finger doesn't make the content
    // jump.
    finger_ = at;
    if (e.phase == touch_phase::ended || e.phase == touch_phase::cancelled) {
        if (std::exchange(dragging_, false)) touch::set_focus(nullptr, e.finger);
    }
    // Comes after the pull-out test, which therefore sees what held up to the event before. Once
    // true, it stays so for as long as this drag lasts.
    has_scrolled_ = dragging_ && (has_scrolled_ || (is_stroke(e) && !is_steep(gone(e))));
    return true;
}

// ---- its parts ----

void scroll_view::let_out(display_object& part, pull out) {
    // A part has one way out at most: a new one replaces the old, and entries whose part is gone
    // are dropped on the way.
    std::erase_if(loose_parts_, [&](const loose_part& each) { return !each.part || each.part == &part; });
    // The wrapper looks at the part again when called, since a copy kept in `held_` can outlive
    // it.
    loose_parts_.push_back({part, [part = ref(part), out = std::move(out)](const touch_event& e, bool has_scrolled) {
                                return part && out(e, has_scrolled);
                            }});
}

scroll_view::pull scroll_view::way_out(const display_object& touched) const {
    for (const auto& [part, out] : loose_parts_)
        if (part && touched.is_inside(*part)) return out;
    return {};
}

// With the default 0.364, a finger that went 100 points along the view must have gone more than
// 36.4 across it.
bool scroll_view::is_steep(point way) const { return way.y > params_.steep * way.x; }

point scroll_view::gone(const touch_event& e) const {
    const point way{std::abs(e.x - e.x_start), std::abs(e.y - e.y_start)};
    // In a vertical view the axes are swapped: 3 points sideways and 20 down become {20, 3}.
    return params_.horizontal ? way : point{way.y, way.x};
}

bool scroll_view::is_pulled_out(const touch_event& e) const {
    const point at = to_local({e.x, e.y});
    const box window = bounds();
    // Tests only the direction across the view. Running past its ends while scrolling doesn't
    // count as leaving it.
    const bool in_row = params_.horizontal ? at.y >= window.y_min && at.y <= window.y_max
                                           : at.x >= window.x_min && at.x <= window.x_max;
    if (!in_row || (has_left && has_left({e.x, e.y}))) return true;
    // After scrolling, steepness no longer counts, and only leaving the view pulls the part out.
    return !has_scrolled_ && is_stroke(e) && is_steep(gone(e));
}

bool scroll_view::takes_over(const touch_event& e) {
    if (e.phase != touch_phase::moved) return false;
    const pull out = way_out(*e.target);
    // Pulling out is tried before scrolling; if `out` declines, the same movement can still scroll
    // the view.
    if (out && is_pulled_out(e) && out(e, false)) return true;
    if (locked || gone(e).x <= tap_rolls) return false;
    take_touch(e);
    // Follows the hand-over, because the beginning of a touch resets both. The finger has already
    // moved along the view, so it counts as having scrolled.
    held_ = out, has_scrolled_ = true;
    return true;
}

}  // namespace engine
