/*
 * Makes the statue wobble like rubber when a touch on it ends. While a wobble runs, further
 * touches do nothing, so the steps are not started over from a distorted shape.
 */
#include "game/frame/sounds.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/items/common/chain.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

void add_statue_functions(room_item& statue) {
    statue.on_touch = [&statue](const item_event& event) {
        if (!event.ended() || statue.transitions["bounce"].running()) return;
        sounds::play_sound("statue_tuch");
        // Width and height add up to 2 in each step, so one gains what the other loses; the steps
        // take 500 ms together.
        create_chain(statue, "bounce", statue.part("statue"),
                     {{.x_scale = 1.2f, .y_scale = 0.8f, .time = 50},
                      {.x_scale = 0.8f, .y_scale = 1.2f, .time = 150},
                      {.x_scale = 1, .y_scale = 1, .time = 120},
                      {.x_scale = 1.1f, .y_scale = 0.9f, .time = 90},
                      {.x_scale = 1.05f, .y_scale = 0.95f, .time = 60},
                      {.x_scale = 1, .y_scale = 1, .time = 30}});
    };
}

}  // namespace artroom
