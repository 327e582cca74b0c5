// Changes the app's icon on the home screen of a phone whose system allows that. Elsewhere its buttons only say so in the log.
#pragma once

#include "game/devtools/side_panel.hpp"

class icon_panel : public side_panel {
public:
    icon_panel();
    const char* kind() const override { return "icon_panel"; }
};
