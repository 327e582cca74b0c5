// Turns quick strokes of a finger over an area into compass directions: "e", or "e_e" for two in a row.
// A gesture is told when no further stroke has followed for a while.
#pragma once

#include "game/display/game_object.hpp"

struct swipe_params {
    float width = 0, height = 0;              // of the area; 0: the whole screen …
    std::optional<float> x = {}, y = {};      // … and in its middle
    engine::ref<engine::group> group = {};
    bool dont_test_halfs = false;             // only the four main directions
    float min_distance = 50;                  // points of a stroke
    double max_time = 500, notify_time = 500; // ms of a stroke, and of quiet after the last one
    std::size_t max_swipes = 100;             // then it is told at once
    bool localize = false;                    // measured in the detector's coordinates
    bool allow_touch = false;                 // a tap counts: "c"
    std::function<void(const std::string& direction)> on_swipe = {};
    std::function<void(const engine::touch_event&)> touch_callback = {};
    bool show = false;                        // the area, in debug builds
};

class swipe_detector : public game_object {
public:
    explicit swipe_detector(swipe_params params);

    void start(bool flag);                    // false: gestures are told to nobody
    void reset() { strokes_.clear(); }
    std::string check_direction(float angle) const;  // degrees, 0 is up, clockwise

private:
    struct stroke {
        double duration;
        float distance;
        std::string direction;
    };
    void end_stroke(const engine::touch_event& e);
    bool valid(const stroke& stroke) const;
    void notify();
    void show_stroke(engine::point from, engine::point to, bool good);

    swipe_params params_;
    bool started_ = true;
    double start_time_ = 0;
    std::vector<stroke> strokes_;
};

namespace lib_swiper {
swipe_detector& new_detector(swipe_params params = {});
}
