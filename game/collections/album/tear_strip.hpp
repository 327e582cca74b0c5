// The upper edge of a packet of cards, which a finger tears off from left to right. Let go before the middle it rolls
// back, after it the rest comes off by itself. Who waits or only taps is shown by a hand how it goes.
#pragma once

#include "game/display/game_object.hpp"

class tear_strip : public game_object {
public:
    tear_strip();                        // its origin is the packet's middle
    std::function<void(float bend)> on_bend;   // how far the packet's corners give way
    std::function<void()> on_torn;

    void invite();                                // it waits to be torn
    bool on_touch(const engine::touch_event& e);  // of a finger anywhere on the packet
    float width() const { return strip_->w; }     // of what still holds
    const char* kind() const override { return "tear_strip"; }

private:
    float held_width() const;            // that the strip has once it has caught up with the finger
    void step();
    void rest();
    void set_width(float width);
    void play_tear_sound();

    engine::ref<engine::image> strip_, flap_;     // what holds, and what is torn, folded back over it
    bool held_ = false;
    engine::point finger_;               // while it is held
    float speed_ = 0;                    // points a step, while it comes off or rolls back by itself
    float d_y_ = 0;                      // how far the finger pulls the flap down
    float heard_width_ = 0;              // when it was last heard to tear
    engine::play_id sound_;
};
