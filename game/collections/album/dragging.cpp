#include "game/collections/album/dragging.hpp"

using engine::touch_phase;

void album::make_draggable(engine::display_object& thing, carrying how) {
    thing.touch = [&thing, how = std::move(how), held = false, grip = engine::point()]
                  (const engine::touch_event& e) mutable {
        const auto finger = [&] { return thing.parent()->to_local({e.x, e.y}); };
        if (e.phase == touch_phase::began) {
            engine::touch::set_focus(&thing, e.finger);
            if (how.on_pick_up) how.on_pick_up();
            how.layer->insert_in_place(thing);
            grip = {thing.x - finger().x, thing.y - finger().y};
            held = true;
        } else if (held && e.phase == touch_phase::moved) {
            thing.x = finger().x + grip.x, thing.y = finger().y + grip.y;
        } else if (held) {
            held = false;
            engine::touch::set_focus(nullptr, e.finger);
            how.on_drop(e.phase == touch_phase::cancelled);
        }
        return true;
    };
}
