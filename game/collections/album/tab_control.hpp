// The bar at the upper edge of the album that chooses between its tabs. A tab in which something waits for the player
// has an exclamation mark.
#pragma once

#include "game/display/game_object.hpp"

class image_button;

class tab_control : public game_object {
public:
    explicit tab_control(std::function<void(const std::string& tab)> chosen);

    void set_toggle_state(const std::string& tab);
    void mark(const std::string& tab, bool flag, bool with_trans);
    void catch_card();                   // the album's button gives way under a card that flies into it
    void log_time();                     // for how long the present tab has been open
    const char* kind() const override { return "tab_control"; }

private:
    image_button& button(const std::string& tab) const;

    std::string mode_;
    double last_toggle_time_ = 0;        // ms of the game clock
};
