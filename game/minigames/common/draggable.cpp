#include "game/minigames/common/draggable.hpp"

using engine::touch_phase;

draggable::draggable() {
    touch = [this](const engine::touch_event& e) { return on_touch(e); };
}

// No touch of it reaches what lies below.
bool draggable::on_touch(const engine::touch_event& e) {
    const engine::point finger = parent()->to_local({e.x, e.y});
    if (e.phase == touch_phase::began) {
        if (!can_be_taken()) return true;
        engine::touch::set_focus(this, e.finger);
        cancel_transition("move");
        if (!home_) home_ = {x, y, rotation};
        grip_ = {x - finger.x, y - finger.y};
        to_front();
        picked_up();
        taken();
    } else if (engine::touch::focus(e.finger) == this) {
        if (e.phase == touch_phase::moved) {
            x = finger.x + grip_.x, y = finger.y + grip_.y;
            carried(e);
        } else {
            engine::touch::set_focus(nullptr, e.finger);
            let_go(e);
        }
    }
    return true;
}
