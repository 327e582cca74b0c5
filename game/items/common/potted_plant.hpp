// Plants that only want to be cared for: they sway as long as they are watered, which pays, and once for each tap.
#pragma once

#include "engine/display/sprite.hpp"
#include "game/items/common/care_reward.hpp"
#include "game/rooms/room_item.hpp"

class potted_plant : public engine::mortal {
public:
    explicit potted_plant(room_item& item, std::function<std::string()> sound_of_a_tap = rustle);

    void water(bool on);                       // from the first drop to the last
    static std::string rustle();               // a sound

private:
    void sway(const char* how, const std::string& sound);
    void swayed();                             // there and back

    engine::sprite& leaves_;
    bool watered_ = false;
    care_reward reward_;
    engine::play_id sound_;
};
