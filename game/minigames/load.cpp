#include "game/minigames/load.hpp"

#include "game/minigames/alphabet/alphabet_game.hpp"
#include "game/minigames/coloring/coloring_game.hpp"
#include "game/minigames/common/minigame_scene.hpp"
#include "game/minigames/crossy/crossy_game.hpp"
#include "game/minigames/drawing/drawing_game.hpp"
#include "game/minigames/fruits/fruits_game.hpp"
#include "game/minigames/geometry/geometry_game.hpp"
#include "game/minigames/ingredients_puzzle/ingredients_puzzle_game.hpp"
#include "game/minigames/mathematics/mathematics_game.hpp"
#include "game/minigames/merging/merging_game.hpp"
#include "game/minigames/notebook/notebook_game.hpp"
#include "game/minigames/piano/piano_game.hpp"
#include "game/minigames/potion_making/potion_making_game.hpp"
#include "game/minigames/writing/writing_game.hpp"

void minigames::load() {
    define<geometry_game>("scene_classroom_mg1");
    define<mathematics_game>("scene_classroom_mg2");
    define<alphabet_game>("scene_classroom_mg3");
    define<writing_game>("scene_classroom_mg4");
    define<fruits_game>("scene_artroom_mg1");
    define<drawing_game>("scene_artroom_mg2");
    define<coloring_game>("scene_artroom_mg3");
    define<piano_game>("scene_musicroom_mg1");
    define<ingredients_puzzle_game>("scene_chemistry_ingredients");
    define<notebook_game>("scene_chemistry_notebook");
    define<potion_making_game>("scene_chemistry_potion_making");
    define<merging_game>("scene_biology_merge");
    define<crossy_game>("scene_crossy");
}
