// Builds a scene in steps with a pause between them, so that the loading screen can draw its bar. The bar learns of
// each step by the global event "loading_progress" {time, progress}.
#pragma once

#include <deque>
#include <functional>
#include <string>

#include "engine/timers.hpp"

class loading_queue : public engine::mortal {
public:
    struct step {
        std::string info;                    // for the log
        float progress = 0;                  // part of the whole, counted when the next step begins
        std::function<void()> work;
        bool waits = false;                  // its work goes on over several frames and ends with `next`
    };
    std::deque<step> steps;
    std::function<void()> done;              // after the last one
    std::function<void()> failed;            // instead, when a step has thrown: none follows

    void next(double delay = 100, float progress = 0);
    void add_progress(float part);           // within a step
    void stop();                             // what it builds is no longer wanted

private:
    void run(const step& step);

    engine::timer delay_;
    float progress_ = 0;
};
