// A visit to a room as a lesson: the bell rings at its start, and at its end the player is asked whether it is over.
#pragma once

#include "game/popups/popup.hpp"

namespace class_bell {

// Both: room_name.
bool start(popup& made);
bool end(popup& made);

}  // namespace class_bell
