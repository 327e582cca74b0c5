#include <cmath>

#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/carried_away.hpp"
#include "game/items/common/two_looks.hpp"

namespace cafeteria {

// Glows while something is put on it; a tap switches it too.
void add_stove_functions(room_item& stove) {
    stove.turn = [&stove](bool on, bool no_anim) {
        auto& glow = stove.part("on");
        const float alpha = on ? 1 : 0;
        stove.is_on = on;
        stove.create_transition("glow", glow, {.alpha = alpha,
                                               .time = no_anim ? 0 : 1000 * std::abs(alpha - glow.alpha) + 100.0,
                                               .shape = engine::easings::in_sine});
        stove.remember_call("turn", {on}, {.restore_last = true});  // whatever has been put on it by then
    };
    turn_on_tap(stove);
    stove.before_insert = [&stove](room_item&, bool no_anim) {
        if (!is_only_touched(stove)) stove.turn(true, no_anim);
    };
    stove.after_remove = [&stove](room_item& pan, bool dragged) {
        if (!dragged) return stove.turn(false);
        when_carried_away(stove, pan, [&stove] { stove.turn(false); });
    };
    stove.turn(false, true);
}

}  // namespace cafeteria
