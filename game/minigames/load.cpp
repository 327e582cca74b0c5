#include "game/minigames/load.hpp"

#include "game/minigames/common/minigame_scene.hpp"
#include "game/minigames/crossy/crossy_game.hpp"

void minigames::load() {
    define<crossy_game>("scene_crossy");
}
