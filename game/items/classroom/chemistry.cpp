/*
 * Switches a flame and its bubbles on and off at a tap. The tap goes through set.turn, which the
 * installer fills in first, so that light, bubbles and is_on change together. Installing ends by
 * turning the set off without a fade, and destroying the item ends the bubbles.
 */
#include "game/frame/sounds.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/lib_transitions.hpp"

namespace classroom {

namespace {

constexpr auto bubbles = "chemistry_particles";

void turn(room_item& set, bool on, bool at_once) {
    set.is_on = on;
    // When lit, the flame is fully opaque and the overlay only 0.4; both go to 0 when it is off.
    for (auto [part, lit] : {std::pair("flame", 1.0f), std::pair("overlay", 0.4f)})
        set.create_transition(part, set.part(part),
                              {.alpha = on ? lit : 0, .time = at_once ? 0.0 : 200, .shape = engine::easings::in_sine});
    if (on) play_effect(bubbles, *set.layer("middle"), {-17, -32});
    else services::lib_particles.preset(bubbles, services::preset_options{.stop = true});
    set.report();
}

}  // namespace

void add_chemistry_functions(room_item& set) {
    set.turn = [&set](bool on, bool at_once) { turn(set, on, at_once); };
    set.on_touch = [&set](const item_event& event) {
        if (!event.ended()) return;
        lib_transitions::elastic_bounce(set, set.layer("candle"));
        set.turn(!set.is_on);
        sounds::play_sound("chemistry_set_reskin");
    };
    set.on_destroy = [] { end_effect(bubbles); };
    set.turn(false, true);
}

}  // namespace classroom
