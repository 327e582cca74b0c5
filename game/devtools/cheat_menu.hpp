// The menu of debug builds by which developers and testers change the game's state on the spot. "cheat_rows.cpp" lists
// what it does. On a device its handle shows after a round of taps into the very corners of the screen, beside the buttons
// that stand there.
#pragma once

#include "game/devtools/corner_gesture.hpp"
#include "game/devtools/side_panel.hpp"

class cheat_menu : public side_panel {
public:
    static void open();                  // makes it for the rest of the run, or brings it to the front
    static inline engine::ref<cheat_menu> menu;

    cheat_menu();
    const char* kind() const override { return "cheat_menu"; }

private:
    void watch_corners();
    void hide_on_devices();
    corner_gesture gesture_;
};
