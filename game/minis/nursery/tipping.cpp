/*
 * Tips a bottle over or sets it up again by means of two parts, of which one is shown at a time.
 * The upright part does the turning; once it has arrived the tipped part takes its place and the
 * drops start at the spout. Setting it up stops the drops and swaps the parts at once, and then
 * the upright part turns back.
 */
#include "game/minis/nursery/tipping.hpp"

#include "game/frame/services.hpp"
#include "game/rooms/room_object.hpp"

namespace nursery {

using engine::easings::out_sine;

void tip(room_item& bottle, const tipping& how, bool on) {
    constexpr float angle = -135;
    auto &upright = bottle.part(how.upright), &tipped = bottle.part(how.tipped);
    auto show = [&upright, &tipped](bool over) { upright.visible = !over, tipped.visible = over; };
    if (!on) {
        services::lib_particles.preset(how.drops, services::preset_options{.stop = true});
        show(false);
        tipped.rotation = 0;               // what is hidden counts for the item's bounds
        return bottle.create_transition("tip", upright, {.rotation = 0, .time = 100, .shape = out_sine});
    }
    // The callback runs 100 ms later and so holds its own copy of how. The copy has only the
    // pointers, so the names in it must live on, as literals do; the bottle and its parts are held
    // by reference.
    bottle.create_transition(
        "tip", upright,
        {.rotation = angle, .time = 100, .shape = out_sine, .on_complete = [&bottle, &tipped, show, how] {
             tipped.rotation = angle;
             show(true);
             services::lib_particles.preset(
                 how.drops, services::preset_options{.play = true, .group = bottle.room_ref->layer("front"),
                                                     .target = bottle, .target_offset_x = how.spout.x,
                                                     .target_offset_y = how.spout.y});
         }});
}

}  // namespace nursery
