#include "game/items/classroom/classroom.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/rooms/room_item.hpp"

namespace classroom {

void add_toybox_functions(room_item& box) {
    box.post_create_next_frame = [] { pay_game_reward("new_classroom_assigning"); };
}

}  // namespace classroom
