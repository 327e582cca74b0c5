// One of the five cards on the exercise board: a sheet swings up over the rings, and the picture of the next exercise
// unfolds on the card.
#pragma once

#include <functional>

#include "game/display/game_object.hpp"

namespace gym {

class exercise_card : public game_object {
public:
    // `wanted` answers the exercise that it should show, 0 for none; `flipped` runs after each flip.
    exercise_card(std::function<int()> wanted, std::function<void()> flipped);

    void set_new();                        // shows what is wanted, unless a flip is about to do so
    bool takes_another() const { return animation_running_ < 2 && icon_running_ < 2; }
    engine::sprite& picture() const { return *animation_; }

    const char* kind() const override { return "exercise_card"; }

private:
    void add_rings();
    engine::sprite& add_picture(std::string_view layer);
    void animate();
    void fall_back(int sheet);
    void unfold(engine::picture& sheet);
    void roll_rings();

    std::function<int()> wanted_;
    std::function<void()> flipped_;
    engine::ref<engine::sprite> animation_, front_animation_;
    engine::ref<engine::picture> front_papers_[2];
    int curr_paper_ = 0;                   // the sheet of the next flip
    int animation_running_ = 0;            // flips that run …
    int icon_running_ = 0;                 // … and those of them whose picture unfolds already
    int last_sound_id_ = 0;
};

}  // namespace gym
