/*
 * Settles the reward of the alphabet game in the frame after the box is created.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/rooms/room_item.hpp"

namespace classroom {

void add_toybox_functions(room_item& box) {
    box.post_create_next_frame = [] { game_rewards::alphabet.pay(); };
}

}  // namespace classroom
