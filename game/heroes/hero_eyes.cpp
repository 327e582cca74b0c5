#include "game/heroes/hero_eyes.hpp"

#include "game/heroes/hero.hpp"
#include "game/rooms/hero_item.hpp"

void hero_eyes::init() { eyes_.init(*hero_.skeleton, {"EYE l", "EYE r"}, 8); }

void hero_eyes::set_target(engine::display_object* target) {
    constexpr float face = 100;            // above a hero's feet
    eyes_.look_at(target, dynamic_cast<hero_item*>(target) ? face : 0);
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
