// How many pictures are drawn a second: the last one's rate, the lowest and the average of the last thirty.
#pragma once

#include <deque>

#include "engine/display/text.hpp"

class frame_rate_meter : public engine::text {
public:
    explicit frame_rate_meter(engine::colour tint);
    void draw(engine::painter& to) override;  // the game's steps keep their beat even when the display doesn't

private:
    void add(int rate);
    double last_;
    std::deque<int> rates_;
};
