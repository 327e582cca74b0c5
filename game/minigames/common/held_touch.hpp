// A touch that belongs to what it began on, wherever the finger goes, until it is lifted.
#pragma once

#include "engine/touch.hpp"

inline bool is_lifted(const engine::touch_event& e) {
    return e.phase == engine::touch_phase::ended || e.phase == engine::touch_phase::cancelled;
}

// Called with every event of such a touch. False: this one began elsewhere.
inline bool is_held(const engine::touch_event& e) {
    if (e.phase == engine::touch_phase::began) engine::touch::set_focus(e.target, e.finger);
    const bool held = engine::touch::focus(e.finger) == e.target;
    if (held && is_lifted(e)) engine::touch::set_focus(nullptr, e.finger);
    return held;
}
