// The clock of the offer to play on: it fills up in four seconds, ticks, and tells when the time is over.
#pragma once

#include "game/display/game_object.hpp"

class continue_clock : public game_object {
public:
    explicit continue_clock(std::function<void()> on_end);
    void stop();                                 // the end never comes
    const char* kind() const override { return "continue_clock"; }

private:
    engine::picture& add_half(std::string_view name, float angle);
    void fill(engine::picture& half, std::function<void()> then = {});
};
