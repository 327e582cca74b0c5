// In debug builds the developers' menu hides the interface, for clean pictures of the game.
#pragma once

#include "engine/display/display_object.hpp"

void let_developers_hide(engine::display_object& control);
