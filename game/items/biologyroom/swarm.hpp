// Small pictures that drift through a lesson again and again until they are stopped: bubbles, drops, flakes, leaves.
#pragma once

#include <string>
#include <vector>

#include "engine/display/picture.hpp"

namespace biologyroom {

class swarm {
public:
    struct manner {
        std::vector<std::string> pictures;     // each shows one of them
        engine::point size;
        int count;
        std::vector<engine::box> from, to;     // several: they are shared out evenly
        double time = 1000, rest = 0;          // ms on the way, and at its end
        double apart = 0, random_delay = 500;  // before each start: the n-th one waits n times the first
        bool falls = false;                    // straight down, turning
        bool points_ahead = false;
    };
    swarm(engine::group& in, manner how) : in_(in), how_(std::move(how)) {}

    void start();
    void stop();                               // they shrink where they are

private:
    void drift(int n);

    engine::group& in_;
    const manner how_;
    std::vector<engine::ref<engine::image>> all_;
};

}  // namespace biologyroom
