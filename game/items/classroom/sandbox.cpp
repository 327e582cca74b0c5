/*
 * Settles the reward of the writing game in the frame after the sandbox is created.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/rooms/room_item.hpp"

namespace classroom {

void add_sandbox_functions(room_item& sandbox) {
    sandbox.post_create_next_frame = [] { game_rewards::writing.pay(); };
}

}  // namespace classroom
