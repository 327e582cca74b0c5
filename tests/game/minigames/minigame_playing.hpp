// The whole game with its small games.
#pragma once

#include "game/frame/game_scene.hpp"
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

    // As its button in the room does it.
    template <class Game>
    Game& open_game(const std::string& scene) {
        enter(scene);
        return dynamic_cast<Game&>(*dynamic_cast<game_scene&>(*engine::scenes::find(scene)).game);
    }
};
