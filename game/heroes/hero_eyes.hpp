// A hero's eyes: they follow what the player carries.
#pragma once

#include "game/display/following_eyes.hpp"

class hero;

class hero_eyes {
public:
    explicit hero_eyes(hero& hero) : hero_(hero) {}

    void init();                           // with the skeleton at rest
    void set_target(engine::display_object* target);
    void follow(bool on);
    void update();                         // after the clips have moved him, before he is drawn

private:
    hero& hero_;
    following_eyes eyes_;
};
