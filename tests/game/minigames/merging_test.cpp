// The merging of cells, played as a child plays it.
#include <cmath>

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/minigames/merging/boosters.hpp"
#include "game/minigames/merging/merging_game.hpp"
#include "tests/game/copying_child.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

using engine::point, merging::cell, merging::dish;

class cell_merging : public minigame_playing {
protected:
    cell_merging() { enter("scene_hall"); }

    void start() {
        engine::random_source().seed(3);  // whatever the heroes in the hall have drawn before
        game = &open_game<merging_game>("scene_biology_merge");
        medium = game->item<dish>("movable_obj");
    }

    std::vector<cell*> cells() const {
        std::vector<cell*> all;
        for (const auto& child : medium->layer("front")->children())
            if (auto* each = dynamic_cast<cell*>(child.get())) all.push_back(each);
        return all;
    }
    int score() const { return game->item<running_score>("medal")->get_current_score(); }

    // The nearest two that can be seen. False: there are none.
    bool merge_two() {
        std::pair<point, point> best;
        float nearest = 1000;
        for (const cell* one : cells())
            for (const cell* other : cells()) {
                const point a = one->to_content({}), b = other->to_content({});
                const auto seen = [](point at) {
                    return std::hypot(at.x - 290, at.y - 160) < 165 && std::abs(at.y - 160) < 140;
                };
                const float apart = std::hypot(a.x - b.x, a.y - b.y);
                if (one == other || &one->level != &other->level || !seen(a) || !seen(b) || apart > nearest) continue;
                nearest = apart, best = {a, b};
            }
        if (nearest == 1000) return false;
        drag(best.first, best.second, 400);
        run(1000);
        return true;
    }

    void press(const std::string& booster) {
        tap(panel().item("button_" + booster)->to_content({}));
        run(800);
    }
    const game_object& panel() const { return *game->item<game_object>("ui"); }
    bool runs(const std::string& booster) const { return panel().item("clock_" + booster); }

    merging_game* game = nullptr;
    dish* medium = nullptr;
};

TEST_F(cell_merging, pays_for_two_of_a_kind_and_fills_the_dish_again) {
    start();
    EXPECT_EQ(medium->size(), dish::full);
    merge_two();
    EXPECT_EQ(score(), 1);
    EXPECT_EQ(medium->count(2), 1);
    merge_two();
    merge_two();
    EXPECT_GE(medium->size(), dish::full - 2);
    EXPECT_LE(medium->size(), dish::full);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cell_merging, shows_one_who_waits_what_to_do) {
    start();
    copying_child child;
    for (int i = 0; i < 600 && child.copied() == 0; ++i) {
        if (i % 100 == 0) tap({290, 160});                   // that helps nobody
        child.watch();
    }
    EXPECT_EQ(child.copied(), 1);
    run(1000);
    EXPECT_GE(score(), 1);
}

// Who knows how to merge, but not that the dish can be pulled.
TEST_F(cell_merging, shows_the_way_on_from_where_nothing_can_merge) {
    start();
    copying_child child;
    int merged = 0;
    while (merged < 15 && child.waits() < 15'000)
        if (merge_two()) ++merged;
        else child.watch();
    EXPECT_EQ(merged, 15);
    EXPECT_GT(child.copied(), 0);
    EXPECT_FALSE(child.is_misled());
}

TEST_F(cell_merging, sells_boosters_while_the_game_stands_still) {
    lib_database::set_stats_data("coins", 5);
    start();
    press("magnet");
    ASSERT_EQ(open_popup(), "biology_merge_magnet");
    const point before = cells().front()->place();
    run(3000);
    EXPECT_EQ(cells().front()->place(), before);
    answer("button_buy");
    EXPECT_TRUE(runs("magnet"));
    EXPECT_NE(cells().front()->place(), before);

    press("upgrade");
    answer("button_buy");
    EXPECT_LT(medium->count(1), 5);
    EXPECT_EQ(lib_database::coins(), 1);
    press("speedup");
    answer("button_buy");
    EXPECT_EQ(open_popup(), "out_of_coins");
    EXPECT_TRUE(medium->is_paused());
    lib_popups::close_popup();
    run(500);
    EXPECT_FALSE(medium->is_paused());
    EXPECT_FALSE(runs("speedup"));
    run(20000);
    EXPECT_FALSE(runs("magnet"));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cell_merging, leaves_the_dish_under_a_finger_that_outlasts_a_zoom) {
    start();
    const point from{290, 160};
    finger(engine::touch_phase::began, from);
    for (const bool out : {true, false}) {
        medium->zoom_out(out);
        run(300);
        finger(engine::touch_phase::moved, {from.x + (out ? 90.0f : 10.0f), from.y});
        run(1000);
        const float before = medium->x;
        finger(engine::touch_phase::moved, {from.x + (out ? 92.0f : 12.0f), from.y});
        run(500);
        EXPECT_NEAR(medium->x, before, 5);
    }
    finger(engine::touch_phase::ended, from);
}

TEST_F(cell_merging, answers_no_touch_of_a_cell_while_the_view_zooms) {
    start();
    medium->zoom_out(true);
    run(700);
    const point at = cells().front()->to_content({});
    finger(engine::touch_phase::began, at);
    run(1000);
    const float before = medium->x;
    finger(engine::touch_phase::moved, {at.x + 90, at.y});
    run(500);
    finger(engine::touch_phase::ended, {at.x + 90, at.y});
    EXPECT_EQ(medium->x, before);
}

TEST_F(cell_merging, evolves_again_once_there_are_enough_cells_for_it) {
    lib_database::set_stats_data("coins", 2);
    start();
    press("upgrade");
    answer("button_buy");
    medium->multiply(true);
    int most = 0;
    for (int tries = 0; tries < 60 && open_popup().empty(); ++tries) {
        press("upgrade");
        most = std::max(most, medium->count(1));
    }
    EXPECT_GE(most, 5);
    EXPECT_EQ(open_popup(), "biology_merge_multiply");
}

TEST_F(cell_merging, gives_a_booster_for_a_video_that_is_watched_to_its_end) {
    offer_videos();
    start();
    for (const bool success : {false, true}) {
        press("magnifying_glass");
        answer("button_watch_video");
        EXPECT_TRUE(medium->is_paused());
        end_video(success);
        EXPECT_FALSE(medium->is_paused());
        EXPECT_EQ(runs("magnifying_glass"), success);
        EXPECT_FLOAT_EQ(medium->x_scale, success ? 0.5f : 0.75f);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cell_merging, hands_over_its_reward_and_keeps_its_records) {
    start();
    for (int i = 0; i < 3; ++i) merge_two();
    const int reached = score();
    const point before = cells().front()->place();
    engine::loop::suspend();
    EXPECT_EQ(utils::loadTable("biology_merge")["score"], reached);  // it may never come back
    engine::loop::resume(600);
    EXPECT_EQ(cells().front()->place(), before);

    press_back();
    run(3000);
    EXPECT_EQ(utils::loadTable("biology_merge")["last"], reached - 1);
    EXPECT_EQ(engine::scenes::variable("biology_merge"), 0.01);
    press_back();                            // as a tap on the last picture does
    run(4000);
    EXPECT_EQ(engine::scenes::current(), "scene_hall");
    start();
    EXPECT_EQ(score(), 0);
    EXPECT_EQ(medium->size(), dish::full);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
