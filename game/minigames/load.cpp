/*
 * Ties scene names to the classes that play in them, together with settings for music and suits. A
 * new game needs its header here, because define takes the class itself as a template argument,
 * and an entry in load.
 */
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

// The strings are keys: a scene has to be opened by exactly the name given here, and renaming a
// class does not change it.
void minigames::load() {
    define<geometry_game>("scene_classroom_mg1", {.music = "geometry_BG_music"});
    define<mathematics_game>("scene_classroom_mg2", {.music = "math_BG_music"});
    define<alphabet_game>("scene_classroom_mg3", {.music = "assigning_BG_music"});
    define<writing_game>("scene_classroom_mg4", {.music = "writing_BG_music"});
    define<fruits_game>("scene_artroom_mg1", {.music = "fruits_BG_music"});
    define<drawing_game>("scene_artroom_mg2", {.music = "drawing_BG_music"});
    define<coloring_game>("scene_artroom_mg3", {.music = "coloring_BG_music"});
    // "no_music" is handed over like a track name, which differs from leaving the field out.
    define<piano_game>("scene_musicroom_mg1", {.music = "no_music"});
    // The three chemistry scenes name no music, so that field keeps its default, and they alone
    // set keeps_suits.
    define<ingredients_puzzle_game>("scene_chemistry_ingredients", {.keeps_suits = true});
    define<notebook_game>("scene_chemistry_notebook", {.keeps_suits = true});
    define<potion_making_game>("scene_chemistry_potion_making", {.keeps_suits = true});
    // This scene and the next name the same track.
    define<merging_game>("scene_biology_merge", {.music = "album_BG_music"});
    define<crossy_game>("scene_crossy", {.music = "album_BG_music"});
}
