// After the last heart: the way out is shut while the player sees what has happened; then he may go on for coins or a
// video.
#pragma once

#include "game/minigames/common/minigame.hpp"

// `name` is the game's for analytics. `end` runs when he doesn't go on.
void offer_to_continue(minigame& game, const std::string& name, const std::function<void()>& go_on,
                       const std::function<void()>& end);
