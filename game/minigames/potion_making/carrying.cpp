/*
 * Moves an object with the finger and asks its owner, through the callbacks in carrying, whether
 * it is taken. The touch handler itself remembers start and finger from the first contact on. What
 * is let go without being taken returns to start by glide_back().
 */
#include "game/minigames/potion_making/carrying.hpp"

#include <cmath>

#include "engine/held_touch.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/potion_making/definitions.hpp"
#include "game/minigames/potion_making/hints.hpp"

namespace potion_making {

void glide_back(game_object& object, engine::point to, std::function<void()> then) {
    // It can't be picked up on the way, or a point in mid-glide would become its new start.
    object.touchable = false;
    // The time grows with the root of the way: 100 units take 160 ms, 400 take 320.
    object.create_transition("glide_back", object, {
        .x = to.x, .y = to.y, .time = 16 * std::sqrt(distance({object.x, object.y}, to)),
        .on_complete = [&object, then = std::move(then)] { object.touchable = true, then(); }});
}

void let_carry(game_object& object, hints& hint, carrying how) {
    object.touch = [&object, &hint, how = std::move(how), start = engine::point(),
                    finger = engine::point()](const engine::touch_event& e) mutable {
        if (!hint.is_held(e)) return true;
        if (e.phase == engine::touch_phase::began) {
            how.picked_up();
            // Read after picked_up(), since another layer may give the object another x and y.
            start = {object.x, object.y}, finger = {e.x, e.y};
            return true;
        }
        const bool released = is_lifted(e);
        if (!released) object.x = start.x + e.x - finger.x, object.y = start.y + e.y - finger.y;
        const bool taken = how.taken(released);
        if (taken) hint.let_go(), object.touch = nullptr;
        else if (released) glide_back(object, start, [how] {
            sounds::play_sound(how.drop_sound);
            if (how.put_back) how.put_back();
        });
        return true;
    };
}

}  // namespace potion_making
