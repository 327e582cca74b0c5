// What all small games have in common: the way in and out.
#include "engine/scenes.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/minigames/all_games.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

TEST_F(minigame_playing, is_left_by_the_back_key_and_entered_afresh) {
    for (const auto& [scene, room, shows_result, _] : all_games) {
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
