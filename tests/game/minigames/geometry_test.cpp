// The geometry game, played as a child plays it.
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/minigames/geometry/brain_rush.hpp"
#include "game/minigames/geometry/cutting_step.hpp"
#include "game/minigames/geometry/geometry_game.hpp"
#include "tests/game/copying_child.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

using engine::point, engine::touch_phase, geometry::definitions, geometry::solid_picture;

// Plays the geometry game from the shelf to the run through space. choose() comes first, as it
// opens the game and takes a solid; follow_dots() cuts it out, fold() finishes it, and play() then
// holds and lifts a finger during the run. Where a solid is already in the results table, the skip
// button leads straight to the run. Tests set up earlier progress in that table and in the stats,
// and afterwards read back the table, the coins and the variables.
constexpr auto results_file = "classroom_shapes_data";
constexpr point nowhere_special{240, 250};

class geometry_game_played : public minigame_playing {
protected:
    geometry_game_played() { enter("scene_classroom"); }

    // Takes it from the shelf, which is pushed along for the last ones, not quite level.
    void choose(int solid) {
        game = &open_game<geometry_game>("scene_classroom_mg1");
        run(2000);
        const auto& desk = *game->item<geometry::cutting_step>("cutting_step");
        const auto& wanted = *desk.item<game_object>("menu")->item("solid_" + std::to_string(solid));
        // Each push moves the finger 150 units to the left. The position is asked again every time
        // because the shelf moves, and after four pushes the loop gives up.
        for (int i = 0; i < 4 && wanted.to_content({}).x > 420; ++i) {
            drag({400, 280}, {250, 200});
            run(500);
        }
        EXPECT_FALSE(desk.shape()) << "pushing chooses nothing";
        const point at = wanted.to_content({0, -30});
        solid % 2 ? tap(at) : drag(at, {at.x - 20, at.y - 120});  // pulled off the shelf it is chosen, too
        // A failed ASSERT leaves only this helper; the test that called it goes on.
        ASSERT_TRUE(desk.shape());
        ASSERT_EQ(desk.shape()->solid, solid);
        run(5000);
    }
    // Only valid after choose(), as there is no shape before.
    geometry::cut_shape& shape() const { return *game->item<geometry::cutting_step>("cutting_step")->shape(); }

    // Each path is one stroke, with the finger lifted at its last dot. The long wait lets the game
    // get ready for the next path, or for folding after the last one.
    void follow_dots() const {
        for (const auto& dots : definitions::solid_of(shape().solid).paths) {
            finger(touch_phase::began, dots.front());
            for (std::size_t i = 1; i < dots.size(); ++i) {
                finger(touch_phase::moved, dots[i]);
                run(30);
            }
            finger(touch_phase::ended, dots.back());
            run(4500);
        }
    }
    // Taps the first face at the average of its corners, which are counted from the middle of the
    // solid. Corners at (0, 0), (60, 0), (60, 60) and (0, 60) add (30, 30) to that middle.
    void fold() const {
        const auto& def = definitions::solid_of(shape().solid);
        const auto& face = def.areas.front();
        point at = def.middle;
        for (const point corner : face) at.x += corner.x / float(face.size()), at.y += corner.y / float(face.size());
        tap(at);
        EXPECT_TRUE(shape().is_folded()) << def.name;
    }

    geometry::brain_rush& space() const { return *game->item<geometry::brain_rush>("brain_rush"); }

    // Holds a finger down while the next solid isn't the player's own: `well`, or just the other way round.
    void play(double seconds, bool well = true) const {
        bool holds = false;
        const auto& player = *space().item<solid_picture>("player");
        const std::string own = definitions::solid_of(shape().solid).name;
        for (double left = 1000 * seconds; left > 0 && space().hearts_left() > 0; left -= 50) {
            // Solids come from the left, so the next one is the rightmost that isn't yet within 35
            // units of the player. With the player at 300 and solids at 120, 250 and 270, it is
            // the one at 250, because 270 is past the limit of 265.
            const engine::display_object* next = nullptr;
            for (const auto& each : space().layer("shapes")->children())
                if (each->kind() == std::string("solid_picture") && each->visible && each->x < player.x - 35 &&
                    (!next || each->x > next->x)) next = each.get();
            // Playing well holds for foreign solids and lifts for the player's own; playing badly
            // does the opposite. With nothing ahead the finger is up either way.
            const bool should = next && (next->name != own) == well;
            // A touch is sent only when the wish changes, so a long hold is one beginning and one
            // end.
            if (should != std::exchange(holds, should))
                finger(should ? touch_phase::began : touch_phase::ended, nowhere_special);
            run(50);
        }
        // No finger may stay down for whatever the test does next.
        if (holds) finger(touch_phase::ended, nowhere_special);
    }

    geometry_game* game = nullptr;
};

TEST_F(geometry_game_played, every_solid_can_be_cut_out_and_stands_in_the_classroom) {
    for (int solid = 1; solid <= int(definitions::get().solids.size()); ++solid) {
        choose(solid);
        follow_dots();
        fold();
        // Far too short for the run to matter: the solid has to be stored for having been folded
        // alone.
        run(100);
        press_back();
        run(3000);
        // Solids count from 1, the entries of the table from 0.
        EXPECT_EQ(utils::loadTable(results_file)[solid - 1]["color"], definitions::solid_of(solid).color);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(geometry_game_played, the_dots_are_cut_in_their_order_and_the_paper_may_change) {
    choose(2);
    const auto& dots = definitions::solid_of(2).paths.front();
    // A dot is cut when it has the dot colour of the current paper. Both are looked up on each
    // call, so the answer also holds after the paper was changed.
    const auto cut = [this](int number) {
        const auto& sheet = *shape().item<geometry::sheet>("sheet");
        const auto& dot = *sheet.item<engine::image>("dot_0_" + std::to_string(number));
        return dot.tint == definitions::paper_of(shape().color).dots;
    };
    tap(dots[1]);
    EXPECT_FALSE(cut(1)) << "its turn hasn't come";
    tap({dots[0].x + 16, dots[0].y});
    EXPECT_FALSE(cut(0)) << "too far away";
    // 10 to the side and 10 down is about 14.1 units away and still counts, while 16 didn't.
    tap({dots[0].x + 10, dots[0].y + 10});
    tap(shape().item<geometry::side_papers>("papers")->item("paper_5")->to_content({60, -40}));
    EXPECT_EQ(shape().color, 5);
    EXPECT_TRUE(cut(0)) << "in the new colour";
    EXPECT_FALSE(cut(1));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(geometry_game_played, a_quick_finger_leaves_no_dot_uncut) {
    choose(1);
    const auto& dots = definitions::solid_of(1).paths.front();
    finger(touch_phase::began, dots.front());
    for (std::size_t i = 1; i < dots.size(); ++i) {
        finger(touch_phase::moved, {(dots[i - 1].x + dots[i].x) / 2, (dots[i - 1].y + dots[i].y) / 2});  // never on one
        run(17);
    }
    finger(touch_phase::ended, dots.back());
    run(1000);
    // The first dot of the second path shows only when the first path is complete, so the dots
    // between two touch points were cut too.
    EXPECT_GT(shape().item<geometry::sheet>("sheet")->item("dot_1_0")->alpha, 0) << "the next line has begun";
}

TEST_F(geometry_game_played, a_finger_beside_the_dots_cuts_them_too) {
    for (const point off : {point{10, 0}, point{0, 10}, point{-10, 0}, point{0, -10}}) {
        SCOPED_TRACE(testing::Message() << off.x << ", " << off.y);
        choose(1);
        // The child misses by this offset whatever it is shown, in each of the four directions
        // once.
        copying_child child(off);
        while (!shape().is_folded() && child.copied() < 20) ASSERT_TRUE(child.copies_one());
        EXPECT_TRUE(shape().is_folded());
        press_back();
        run(3000);
    }
}

// Three bright flashes within a second can harm children who are sensitive to light.
TEST_F(geometry_game_played, a_lost_heart_lights_the_screen_softly_and_once) {
    utils::saveTable({{{"color", 4}, {"score", 2}}}, results_file);
    // Keeps the hand away, so nothing but the run itself is on the screen.
    lib_database::set_stats_data("shapes_hold_understood", true);
    choose(1);
    game->item<round_button>("skip_button")->press();
    for (int i = 0; i < 1000 && !space().item("flash"); ++i) run(20);  // the first solid has to be met by a held finger
    const auto* light = space().item("flash");
    ASSERT_TRUE(light);
    int flashes = 0;
    bool was_rising = false;
    float before = light->alpha;
    // 60 steps of 17 ms are 1020 ms, just over the second that matters.
    for (int i = 0; i < 60; ++i) {
        run(17);
        EXPECT_LE(light->alpha, 0.3f) << i;
        const bool rises = light->alpha > before;
        // Counts the turns from not rising to rising: an alpha of 0.1, 0.2, 0.3, 0.2, 0.3 rises
        // twice. None at all is fine, as the light may already be fading when the count begins.
        flashes += rises && !was_rising;
        was_rising = rises, before = light->alpha;
    }
    EXPECT_LE(flashes, 1);
}

TEST_F(geometry_game_played, the_hand_shows_when_to_hold_until_the_player_has_done_so) {
    choose(1);
    follow_dots();
    fold();
    run(4000);
    tap(nowhere_special);                               // that teaches him nothing
    copying_child child;
    EXPECT_TRUE(child.copies_one());
    EXPECT_EQ(space().hearts_left(), 3);
    EXPECT_GE(space().score(), 1);
    // Nobody touches the screen until a heart is lost, which brings the hand back.
    for (int i = 0; i < 1000 && space().hearts_left() == 3; ++i) run(50);
    EXPECT_TRUE(child.copies_one()) << "a lost heart tells that he hasn't understood";
    // Good play makes the record that the second visit needs.
    play(30);
    press_back();
    run(3000);

    choose(1);                                          // with a record
    game->item<round_button>("skip_button")->press();
    EXPECT_FALSE(child.copies_one()) << "he knows it";
}

TEST_F(geometry_game_played, a_run_that_nobody_touches_earns_nothing) {
    utils::saveTable({{{"color", 4}, {"score", 0}}}, results_file);
    choose(1);
    game->item<round_button>("skip_button")->press();
    // The player's own solids want no finger, so some may be met rightly here; even so the score
    // has to stay 0.
    for (int i = 0; i < 2000 && space().hearts_left() > 0; ++i) run(50);
    EXPECT_EQ(space().hearts_left(), 0);
    EXPECT_EQ(space().score(), 0);
}

TEST_F(geometry_game_played, the_run_goes_on_for_coins_and_is_paid_once) {
    utils::saveTable({{{"color", 4}, {"score", 2}}}, results_file);
    lib_database::set_stats_data("coins", 4);
    choose(1);
    EXPECT_EQ(shape().color, 4);
    game->item<round_button>("skip_button")->press();   // made before
    run(3000);
    play(30);
    const int score = space().score();
    EXPECT_GE(score, 10);
    EXPECT_EQ(space().hearts_left(), 3);

    engine::loop::suspend();                            // it may never come back
    EXPECT_EQ(utils::loadTable(results_file)[0]["score"], score);
    engine::loop::resume(60);

    play(60, false);
    ASSERT_EQ(space().hearts_left(), 0);
    press_back();
    run(1500);
    ASSERT_EQ(open_popup(), "continue_minigame");
    answer("button_buy");
    EXPECT_EQ(space().hearts_left(), 1);
    EXPECT_EQ(lib_database::coins(), 1);
    // Going on cost 3 of the 4 coins. The one left doesn't pay for another heart, so this time the
    // run ends without an offer.
    play(60, false);
    run(2000);
    ASSERT_EQ(open_popup(), "game_over") << "there is nothing left to pay with";

    const engine::json made = utils::loadTable(results_file)[0];
    EXPECT_EQ(made, (engine::json{{"color", 4}, {"score", score}, {"new", true}}));
    // 0.03 for the solid and 0.003 for each point: a score of 10 gives 0.06.
    EXPECT_NEAR(engine::scenes::variable("new_classroom_geometry"), 0.03 + 0.003 * score, 1e-6);

    double paid = 0;
    engine::mortal counter;
    // Listens before the restart, so that no payment on the way back to the classroom is missed.
    engine::events::listen(counter, "coins_progress",
                           [&](const engine::event& event) { paid += event.fields["progress"].get<double>(); });
    answer("button_restart");                           // and leaves without a new solid
    run(3000);
    press_back();
    run(3000);
    EXPECT_EQ(engine::scenes::current(), "scene_classroom");
    // The first run counts once, and the restarted one without a new solid adds 0.01: with a score
    // of 10 that is 0.07.
    EXPECT_NEAR(paid, 0.03 + 0.003 * score + 0.01, 1e-6);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(geometry_game_played, results_of_any_content_are_read) {
    // A colour and a score out of range, an entry that is no object, a text for a number and a
    // number too large for an integer; solids 5 and 6 have no entry at all. Each is read as 0.
    utils::saveTable({{{"color", 99}, {"score", -5}}, 7, {{"color", "red"}}, {{"score", 1e300}}}, results_file);
    const auto read = geometry::results::load();
    for (int solid = 1; solid <= 6; ++solid) {
        EXPECT_EQ(read.of(solid).color, 0);
        EXPECT_EQ(read.of(solid).score, 0);
    }
}

}  // namespace
