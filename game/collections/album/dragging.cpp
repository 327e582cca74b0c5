#include "game/collections/album/dragging.hpp"

#include "engine/held_touch.hpp"

using engine::touch_phase;

void album::make_draggable(engine::display_object& thing, carrying how) {
    thing.touch = [&thing, how = std::move(how), grip = engine::point()](const engine::touch_event& e) mutable {
        const auto finger = [&] { return thing.parent()->to_local({e.x, e.y}); };
        if (!is_held(e)) return true;
        if (e.phase == touch_phase::began) {
            if (how.on_pick_up) how.on_pick_up();
            how.layer->insert_in_place(thing);
            grip = {thing.x - finger().x, thing.y - finger().y};
        } else if (is_lifted(e)) {
            how.on_drop(e.phase == touch_phase::cancelled);
        } else {
            thing.x = finger().x + grip.x, thing.y = finger().y + grip.y;
        }
        return true;
    };
}
