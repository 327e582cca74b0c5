// The bar on which the player sets how large the numbers get. The game remembers it.
#pragma once

#include "game/display/game_object.hpp"

namespace engine {
class text;
}

namespace mathematics {

class difficulty_bar : public game_object {
public:
    difficulty_bar();

    int difficulty() const { return difficulty_; }  // from 1
    void hide();

    const char* kind() const override { return "difficulty_bar"; }

private:
    engine::picture& add_picture(const std::string& name, engine::group& to);
    bool touch_bar(const engine::touch_event& e);
    void move_knob(float to);
    void follow_knob();                        // with colours, numbers and a sound
    void settle();

    int difficulty_;
    engine::ref<engine::picture> knob_;
    engine::ref<engine::text> text_;
    std::vector<engine::ref<engine::picture>> segments_;
    float grip_ = 0;                           // from the finger to the knob's middle
    engine::play_id slider_sound_;
};

}  // namespace mathematics
