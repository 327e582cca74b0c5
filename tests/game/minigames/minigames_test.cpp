// What all small games have in common: the way in and out.
#include "engine/scenes.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

struct a_game {
    const char *scene, *room;
    bool shows_result = false;               // until it is tapped
};
constexpr a_game games[] = {
    {"scene_classroom_mg1", "scene_classroom"},
    {"scene_classroom_mg2", "scene_classroom"},
    {"scene_classroom_mg3", "scene_classroom"},
    {"scene_classroom_mg4", "scene_classroom"},
    {"scene_crossy", "scene_hall"},
    {"scene_chemistry_ingredients", "scene_chemistryroom"},
    {"scene_chemistry_notebook", "scene_chemistryroom"},
    {"scene_chemistry_potion_making", "scene_chemistry_notebook"},
    {"scene_artroom_mg1", "scene_artroom"},
    {"scene_artroom_mg2", "scene_artroom"},
    {"scene_artroom_mg3", "scene_artroom"},
    {"scene_musicroom_mg1", "scene_musicroom"},
    {"scene_biology_merge", "scene_biologyroom", true},
};

TEST_F(minigame_playing, is_left_by_the_back_key_and_entered_afresh) {
    for (const auto& [scene, room, shows_result] : games) {
        SCOPED_TRACE(scene);
        enter(room);
        for (int visit = 0; visit < 2; ++visit) {
            enter(scene);
            const bool shows_buttons = scene == std::string("scene_chemistry_notebook");
            EXPECT_EQ(lib_interface::interface->layer("buttons")->alpha, shows_buttons ? 1 : 0);
            press_back();
            run(4000);
            if (shows_result) tap({240, 160}), run(4000);
            EXPECT_EQ(engine::scenes::current(), room);
            EXPECT_FALSE(engine::scenes::find(scene));
        }
    }
    EXPECT_TRUE(errors.empty()) << errors.front();
}

}  // namespace
