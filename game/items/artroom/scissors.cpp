/*
 * Runs the blades and a looping cutting sound from the start of a touch to its end.
 */
#include "engine/display/sprite.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

// They snip for as long as they are held.
void add_scissors_functions(room_item& scissors) {
    auto& blades = scissors.part<engine::sprite>("scissors");
    scissors.on_touch = [&scissors, &blades](const item_event& event) {
        if (event.began()) {
            blades.play();
            scissors.play_sound("scissors_cutting", {.loops = -1});
        } else if (event.ended()) {
            blades.pause();
            // Pausing alone would leave the blades at whatever frame they had reached; this brings
            // them back to their first.
            blades.set_frame(1);
            scissors.fade_sound(100);
        }
    };
}

}  // namespace artroom
