// What stands in for a full-screen ad: balloons over the whole screen, with a countdown when it is a video. The cross closes
// it early.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"

class simulated_creative : public game_object {
public:
    // `ad_type`: "interstitial", "interstitial_video" or "rewarded_video". Success: it was watched to its end.
    simulated_creative(const std::string& ad_type, const std::string& provider, std::function<void(bool success)> on_end);
    const char* kind() const override { return "simulated_creative"; }

private:
    engine::text& add_text(const std::string& words, engine::point place, float size);
    void add_balloon();
    void play();
    void finish(bool success);
    std::function<void(bool)> on_end_;
    int play_time_ = 3;  // seconds left
};
