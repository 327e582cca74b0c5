/*
 * Judges a touch by how far it has gone and by who holds its finger's focus, which `is_held` sets
 * at the beginning and `give_up` clears.
 */
#include "engine/held_touch.hpp"

#include <algorithm>
#include <cmath>

#include "engine/display/display_object.hpp"

namespace engine {

// 8 to the side and 9 down is 9: a lift, but no stroke, though the straight way is about 12.
float travel(const touch_event& e) { return std::max(std::abs(e.x - e.x_start), std::abs(e.y - e.y_start)); }
bool is_stroke(const touch_event& e) { return travel(e) > tap_rolls; }
bool is_sideways(const touch_event& e) { return is_stroke(e) && std::abs(e.x - e.x_start) > std::abs(e.y - e.y_start); }
bool is_lift(const touch_event& e) { return travel(e) > lift_rolls; }

bool is_held(const touch_event& e) {
    if (e.phase == touch_phase::began) touch::set_focus(e.target, e.finger);
    return touch::focus(e.finger) == e.target;
}

bool is_lifted(const touch_event& e) { return e.phase == touch_phase::ended || e.phase == touch_phase::cancelled; }
bool is_over(const touch_event& e) { return !is_stroke(e) || e.target->content_bounds().contains({e.x, e.y}); }
bool is_pressing(const touch_event& e) { return !is_lifted(e) && is_over(e); }
bool is_tap(const touch_event& e) { return e.phase == touch_phase::ended && is_over(e); }

bool lets_scroll(const touch_event& e) {
    if (e.phase != touch_phase::moved || !is_stroke(e)) return false;
    // Asks from the nearest group outwards and stops at the first that catches the touch, so the
    // inner one goes before the outer.
    for (group* around = e.target->parent(); around; around = around->parent())
        if (around->catches(e, *e.target)) return true;
    return false;
}

void give_up(const touch_event& e) { touch::set_focus(nullptr, e.finger); }

}  // namespace engine
