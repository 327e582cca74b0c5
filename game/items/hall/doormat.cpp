/*
 * A finished tap squeezes the mat, and only if squeeze answers true do dust and sound follow. The
 * kept id stops the previous hit sound, and the dust ends with the mat.
 */
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/squeeze.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"

namespace hall {

void add_doormat_functions(room_item& mat) {
    auto& sound = mat.own<engine::play_id>();
    mat.on_touch = [&mat, &sound](const item_event& event) {
        if (!event.ended() || !squeeze(mat, mat.part("doormat"))) return;
        play_effect("doormat_dust_particles", mat);
        sounds::stop_play_sound(sound, "doormat_hit");
    };
    mat.on_destroy = [] { end_effect("doormat_dust_particles"); };
}

}  // namespace hall
