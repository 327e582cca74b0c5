/*
 * Slides the beads one way and back by turns, each with its own sound; the handler itself
 * remembers the side and starts with forward.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/classroom/clockwork.hpp"

namespace classroom {

void add_abacus_functions(room_item& abacus) {
    add_clockwork(abacus, [right = false](engine::sprite& beads) mutable {
        right = !right;
        beads.set_sequence(right ? "forward" : "back");
        beads.play();
        sounds::play_sound(right ? "abakus_right" : "abakus_left");
    });
}

}  // namespace classroom
