// The clock of an offer or a booster that ends: it fills up, ticks, and tells when the time is over.
#pragma once

#include "game/display/game_object.hpp"

class filling_clock : public game_object {
public:
    filling_clock(double time, std::function<void()> on_end);  // ms
    void stop();                                 // the end never comes
    const char* kind() const override { return "filling_clock"; }

private:
    engine::picture& add_half(std::string_view name, float angle);
    void fill(engine::picture& half, double time, std::function<void()> then = {});
};
