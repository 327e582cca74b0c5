// A hero's eyes: they follow what the player carries, a little behind it, and ease back to rest afterwards.
#pragma once

#include "engine/display/display_object.hpp"

class hero;

class hero_eyes {
public:
    explicit hero_eyes(hero& hero) : hero_(hero) {}

    void init();                           // with the skeleton at rest
    void set_target(engine::display_object* target);
    void follow(bool on);
    void update();                         // after the clips have moved him, before he is drawn

private:
    struct eye {
        int bone = -1;
        engine::point rest, now;           // as the bone's own values measure them
    };
    bool move(eye& eye);                   // true: it has arrived

    hero& hero_;
    eye eyes_[2];
    engine::ref<engine::display_object> target_;
};
