// What stands in for a rewarded video: balloons and a countdown over the whole screen. The cross closes it early.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"

class simulated_video : public game_object {
public:
    explicit simulated_video(std::function<void(bool success)> on_end);
    const char* kind() const override { return "simulated_video"; }

private:
    engine::text& add_text(const char* words, engine::point place, float size);
    void add_balloon();
    void finish(bool success);
    std::function<void(bool)> on_end_;
    int play_time_ = 3;  // seconds left
};
