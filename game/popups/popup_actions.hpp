// What the buttons of the popups do, by their names. The host is disabled while an action runs.
#pragma once

#include "game/popups/button_press.hpp"

namespace popup_actions {

void perform(const button_press& press);

}  // namespace popup_actions
