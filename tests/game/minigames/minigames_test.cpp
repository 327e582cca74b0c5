// What all small games have in common: the way in and out.
#include "engine/scenes.hpp"
#include "game/frame/utils/table_files.hpp"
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

TEST_F(minigame_playing, takes_up_who_taps_on_from_the_room) {
    const struct {
        const char *scene, *keeps;
        engine::point at;
    } all[] = {{"scene_artroom_mg1", "art_fruits_data", {330, 280}},
               {"scene_artroom_mg2", "art_drawing_snapshots", {240, 200}},
               {"scene_artroom_mg3", "art_colorbook_colors", {290, 220}}};
    for (const auto& [scene, keeps, at] : all) {
        SCOPED_TRACE(scene);
        enter("scene_artroom"), enter(scene), enter("scene_artroom");
        const engine::json before = utils::loadTable(keeps);
        tap(at);
        lib_ui::gotoScene_with_loading(scene);
        while (engine::scenes::current() != scene) tap(at), run(400);
        for (int i = 0; i < 5; ++i) tap(at), run(400);
        run(2000);
        EXPECT_NE(utils::loadTable(keeps), before);
    }
}

}  // namespace
