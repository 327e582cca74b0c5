/*
 * Lets a brush drip after it leaves the cup: removal sets a flag, the next move starts the drops
 * at the brush, and letting go stops them.
 */
#include "game/items/artroom/artroom.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace artroom {

namespace {

constexpr auto drops = "brush_water_drops";

struct hairs {
    bool wet = false;
};

}  // namespace

// Out of the cup it drips until it is let go.
void add_brush_functions(room_item& brush) {
    bool& wet = brush.own<hairs>().wet;
    brush.on_remove_from = [&wet](room_item& container) { wet = container.idx == "brush_cup"; };
    brush.on_touch = [&brush, &wet](const item_event& event) {
        if (event.ended()) services::lib_particles.preset(drops, services::preset_options{.stop = true});
        if (event.moved() && wet)
            services::lib_particles.preset(drops, services::preset_options{
                .play = true, .group = *brush.room_ref->layer("front"), .target = brush});
        // The first move uses up the flag, so later ones don't start the drops again. A touch that
        // has just begun leaves it.
        if (!event.began()) wet = false;
    };
    brush.on_destroy = [] { end_effect(drops); };
}

}  // namespace artroom
