#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_transitions.hpp"

namespace musicroom {

void add_curtain_rope_functions(room_item& rope) {
    constexpr float foot_of_wall = 59;         // who plays the piano sits behind it, and toys lie before it
    rope.reorder_y = foot_of_wall;
    rope.on_touch = [&rope](const item_event& event) {
        room_item* curtain = rope.room_ref->find("curtain_middle");
        if (!event.began() || !curtain || curtain->transitions["curtain_move"].running()) return;
        curtain->open(curtain->is_opened != true);
        lib_transitions::elastic_bounce(rope);
    };
}

}  // namespace musicroom
