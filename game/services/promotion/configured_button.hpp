// A button of the heads-up display that the remote configuration shows and hides while the game runs.
#pragma once

#include "game/display/game_object.hpp"

class configured_button : public game_object {
protected:
    void pop_in();
    void shrink_away();

    bool enabled = true;                 // off while it answers a press
};
