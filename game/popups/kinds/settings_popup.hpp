// The player's switches, the way to the language list, and, for parents, the privacy policy.
#pragma once

#include "game/popups/popup.hpp"

bool settings_popup(popup& made);
