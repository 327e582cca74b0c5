#include "engine/held_touch.hpp"

#include "engine/display/display_object.hpp"

namespace engine {

bool is_held(const touch_event& e) {
    if (e.phase == touch_phase::began) touch::set_focus(e.target, e.finger);
    return touch::focus(e.finger) == e.target;
}

bool is_lifted(const touch_event& e) { return e.phase == touch_phase::ended || e.phase == touch_phase::cancelled; }
bool is_over(const touch_event& e) { return e.target->content_bounds().contains({e.x, e.y}); }
bool is_pressing(const touch_event& e) { return !is_lifted(e) && is_over(e); }
bool is_tap(const touch_event& e) { return e.phase == touch_phase::ended && is_over(e); }
void give_up(const touch_event& e) { touch::set_focus(nullptr, e.finger); }

}  // namespace engine
