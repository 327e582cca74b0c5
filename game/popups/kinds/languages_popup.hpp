// The list of the game's languages. A choice takes effect at once; closing the list leads back to the settings.
#pragma once

#include "game/popups/popup.hpp"

bool languages_popup(popup& made);
