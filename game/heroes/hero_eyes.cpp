/*
 * Turns a hero's eyes towards a target, and flags their way back until they are at rest.
 */
#include "game/heroes/hero_eyes.hpp"

#include "game/heroes/hero.hpp"
#include "game/rooms/face_above.hpp"

void hero_eyes::init() { eyes_.init(*hero_.skeleton, {"EYE l", "EYE r"}, 8); }

// Null also ends following, but a new target doesn't start it: that takes follow(true).
void hero_eyes::set_target(engine::display_object* target) {
    eyes_.look_at(target, face_above(target));
    if (!target) follow(false);
}

void hero_eyes::follow(bool on) {
    if (!on && hero_.follow_eyes) hero_.eyes_back_transition = true;
    if (!on) eyes_.look_at(nullptr);
    hero_.follow_eyes = on;
}

void hero_eyes::update() {
    eyes_.update();
    if (eyes_.at_rest()) hero_.eyes_back_transition = false;
}
