// The developers' list of all popups, at the left edge of the screen.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/display/game_object.hpp"

class popup_test_menu : public game_object {
public:
    static void toggle();                // opens it, or closes the open one
    popup_test_menu();
    const char* kind() const override { return "popup_test_menu"; }

private:
    void add_entry(const std::string& title, float y);
    engine::scroll_view* list_;
};
