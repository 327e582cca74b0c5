// An animal behind glass: it eats while food falls in from above.
#pragma once

#include "engine/display/sprite.hpp"
#include "game/items/common/care_reward.hpp"
#include "game/rooms/room_item.hpp"

namespace classroom {

class fed_animal {
public:
    // `eats_at`: from its place; the snail stretches.
    fed_animal(room_item& home, std::string_view animal, engine::point eats_at = {});

private:
    void feed();                               // a pellet
    void play(const char* sequence);           // "idle" or "food"

    room_item& home_;
    engine::sprite& animal_;
    const engine::point rests_at_, eats_at_;
    bool fed_ = false;
    care_reward reward_;
    engine::play_id sound_;
};

}  // namespace classroom
