// A key of the piano: up or down, then perhaps in a colour of its own. A hand on it can ask the player to press it.
#pragma once

#include "game/display/game_object.hpp"

namespace piano {

class piano_key : public game_object {           // its origin is its middle
public:
    explicit piano_key(int number);

    const std::string sound;
    engine::play_id rings;                       // since it was last struck
    void press(bool in_colour);
    void raise();
    bool is_down() const { return !up_->visible; }

    void ask(double ms);                         // how long the hand takes to come
    void stop_asking();
    bool asks() const { return asks_; }

    bool covers(engine::point own, engine::point margin = {}) const;
    const char* kind() const override { return "piano_key"; }

private:
    engine::ref<engine::image> plain_, coloured_, up_, hand_;
    bool asks_ = false;
};

}  // namespace piano
