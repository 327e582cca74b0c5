#include "game/minigames/common/draggable.hpp"

#include "engine/held_touch.hpp"

draggable::draggable() {
    touch = [this](const engine::touch_event& e) { return on_touch(e); };
}

// No touch of it reaches what lies below.
bool draggable::on_touch(const engine::touch_event& e) {
    const bool begins = e.phase == engine::touch_phase::began;
    if ((begins && !can_be_taken()) || !is_held(e)) return true;
    const engine::point finger = parent()->to_local({e.x, e.y});
    if (begins) {
        cancel_transition("move");
        if (!home_) home_ = {x, y, rotation};
        grip_ = {x - finger.x, y - finger.y};
        to_front();
        picked_up();
        taken();
    } else if (is_lifted(e)) {
        let_go(e);
    } else {
        x = finger.x + grip_.x, y = finger.y + grip_.y;
        carried(e);
    }
    return true;
}
