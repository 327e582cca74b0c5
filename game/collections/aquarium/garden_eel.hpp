// Lives in a hole of the tank's sand: it comes out in one of three moods, shows it, and goes back in for a while.
#pragma once

#include "game/collections/aquarium/tank_fish.hpp"

class garden_eel : public tank_fish {
public:
    explicit garden_eel(int fish);  // its group's origin is its hole

private:
    void set_animation(const std::string& name);
    void on_sprite(engine::sprite::phase phase);
    void move_on();

    int loops_ = 0;                 // of the present sequence
};
