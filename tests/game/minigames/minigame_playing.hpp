// The whole game with its small games.
#pragma once

#include "game/minigames/load.hpp"
#include "game/particles/load.hpp"
#include "game/popups/lib_popups.hpp"
#include "tests/game/playing.hpp"

class minigame_playing : public playing {
protected:
    minigame_playing() {
        lib_popups::load();
        particles::load();
        minigames::load();
    }
};
