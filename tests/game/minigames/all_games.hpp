// The small games, for tests that concern each of them.
#pragma once

struct a_game {
    const char *scene, *room;
    bool shows_result = false;               // until it is tapped
    bool has_hand = true;                    // the common one, which shows how to play
};
constexpr a_game all_games[] = {
    {"scene_classroom_mg1", "scene_classroom"},
    {"scene_classroom_mg2", "scene_classroom"},
    {"scene_classroom_mg3", "scene_classroom"},
    {"scene_classroom_mg4", "scene_classroom"},
    {"scene_crossy", "scene_hall", false, false},
    {"scene_chemistry_ingredients", "scene_chemistryroom"},
    {"scene_chemistry_notebook", "scene_chemistryroom", false, false},
    {"scene_chemistry_potion_making", "scene_chemistry_notebook"},
    {"scene_artroom_mg1", "scene_artroom"},
    {"scene_artroom_mg2", "scene_artroom"},
    {"scene_artroom_mg3", "scene_artroom"},
    {"scene_musicroom_mg1", "scene_musicroom", false, false},
    {"scene_biology_merge", "scene_biologyroom", true},
};
