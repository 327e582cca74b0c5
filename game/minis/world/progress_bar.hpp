// How often a pet was raised, as a bar that fills: "2 / 3", and "MAX" in the end.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"

class progress_bar : public game_object {
public:
    progress_bar();

    void show(int count);                  // at once
    void fill(int count, double time);     // ms
    const char* kind() const override { return "progress_bar"; }

private:
    engine::ref<engine::image> fill_;
    engine::ref<engine::text> text_;
};
