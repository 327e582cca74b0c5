// A column of developers' buttons at the left edge of the screen, for what the game does by itself.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"

class test_panel : public game_object {
protected:
    test_panel();
    engine::text& add_button(const std::string& label, std::function<void()> action);  // answers its label

private:
    int count_ = 0;
};
