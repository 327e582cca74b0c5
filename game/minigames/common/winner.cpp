/*
 * Sets up a celebrating hero who is moved from here alone: each frame hands him its step in
 * seconds, and a timer that renews itself makes him blink.
 */
#include "game/minigames/common/winner.hpp"

#include "engine/clock.hpp"
#include "game/heroes/hero.hpp"

winner::winner() {
    auto made = lib_character::new_minigame_character(1);
    // Both references are taken before the move, which gives the hero away.
    hero_ = *made;
    items["character"] = *made;
    adopt(std::move(made));
    hero_->clear_animation_mode();           // he does nothing of his own accord
    hero_->breathe(false);
    hero_->empty_track(1);
    hero_->add_shadow();
    hero_->play_clip(0, "win_0" + std::to_string(engine::random_int(1, 5)));
    hero_->add_clip(0, "idle1", true);
    hero_->update(0);
    engine::events::each_frame(*this, engine::events::moment::enter_frame,
                               [this] { hero_->update(engine::step_ms / 1000); });
    blink(5000);
}

// The first blink comes after 5 s, the later ones 2.5 to 3 s apart.
void winner::blink(double delay) {
    create_timer("blink", delay, [this] {
        hero_->behaviour.blink(true);
        blink(engine::random_int(2500, 3000));
    });
}

void winner::look_at(engine::display_object& target) {
    hero_->set_follow_eyes(true);
    hero_->set_eyes_target(&target);
}
