// The end of a minigame: the score on a medal, the record, and the ways home or to another try. An ad may come first;
// the buttons wait until it is over.
#pragma once

#include "game/popups/popup.hpp"

bool game_over(popup& made);  // data: score, highscore, scene
