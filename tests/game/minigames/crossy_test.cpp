// The road crossing, played as a child plays it.
#include <cstdlib>
#include <iostream>

#include "engine/scenes.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/minigames/crossy/floating_obstacle.hpp"
#include "game/minigames/crossy/water_lane.hpp"
#include "tests/game/minigames/crossy_player.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

// Plays the real road crossing with swipes, and checks its help, its rewards and what it stores.
// play() lets crossy_player look at the lanes and choose the hops, while lose() walks back until
// no heart is left. Most tests come from the hall, because the reward is handed over there: it
// waits in the variable new_hall_crossy until the hall is entered. Results of a run are read from
// the table crossy_stats.
class road_crossing : public minigame_playing {
protected:
    crossy_game& start(unsigned seed) {
        // Before the scene opens, so that what it draws at random while it is built follows the
        // seed too.
        engine::random_source().seed(seed);
        return open_game<crossy_game>("scene_crossy");
    }

    static void hop(crossy_player::direction way) {
        // Indexed by the direction's number, so the order must be that of the enum: front, back,
        // left, right. Front has no way to go and is a plain tap; 20 downwards is back.
        constexpr engine::point middle{240, 200}, swipes[] = {{0, 0}, {0, 20}, {-20, 0}, {20, 0}};
        const auto swipe = swipes[int(way)];
        drag(middle, {middle.x + swipe.x, middle.y + swipe.y}, 50);
    }

    // Until the last heart is lost or the time is over.
    static void play(crossy_game& game, double seconds) {
        // Keeps references into the game, so it must not outlive the scene.
        const crossy_player player(game);
        // Measured on the game's clock, with a look after each 150 ms, which is six or seven a
        // second.
        for (const double end = engine::clock::game_ms() + 1000 * seconds; engine::clock::game_ms() < end; run(150)) {
            if (game.run.hearts_left == 0) break;
            if (const auto way = player.next_hop()) hop(*way);
        }
    }

    // Behind the lower edge, again and again.
    static void lose(crossy_game& game) {
        // The limit keeps a game that takes no hearts from running for ever; the check below then
        // reports it.
        for (int i = 0; game.run.hearts_left > 0 && i < 100; ++i) {
            hop(crossy_player::direction::back);
            run(1200);
        }
        // A failed ASSERT leaves this helper alone; the test that called it goes on.
        ASSERT_EQ(game.run.hearts_left, 0);
    }
};

// In CROSSY_GAMES=50 games this is an hour; then it also tells how each went.
TEST_F(road_crossing, leads_good_players_beyond_row_100) {
    const char* more = std::getenv("CROSSY_GAMES");
    const int games = more ? std::atoi(more) : 3;
    int far = 0;
    for (int seed = 1; seed <= games; ++seed) {
        enter("scene_hall");
        auto& game = start(unsigned(seed));
        play(game, 72);
        far += game.run.top_row > 100;
        if (!more) continue;
        std::cout << "game " << seed << ": row " << game.run.top_row << ", hearts " << game.run.hearts_left << "\n";
    }
    // In whole numbers: of 3 games 27 / 10 = 2 must get there, of 50 games 45.
    EXPECT_GE(far, games * 9 / 10);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(road_crossing, shows_how_until_somebody_has_gone_forward) {
    enter("scene_hall");
    const auto& hint = *start(1).item<game_object>("hint");
    const auto& hand = *hint.item("hand");
    run(1000);
    EXPECT_NE(hand.parent(), hint.groups.at("up").get()) << "a swipe";
    hop(crossy_player::direction::right);
    // Ten looks over three seconds, as a single one could meet the hand in the right group by
    // chance.
    for (int looks = 0; looks < 10; ++looks) {
        run(300);
        EXPECT_EQ(hand.parent(), hint.groups.at("up").get());
    }
    EXPECT_EQ(hint.alpha, 1);
    hop(crossy_player::direction::front);
    run(500);
    EXPECT_EQ(hint.alpha, 0);
}

// He hops forward, until the hand shows something else.
TEST_F(road_crossing, leads_who_copies_the_hand_round_the_trees) {
    using enum crossy::direction;
    // The hand hangs in the group of the direction it shows, so its parent's name tells which way
    // to hop.
    const std::map<std::string, crossy::direction> places{{"up", front}, {"back", back}, {"left", left}, {"right", right}};
    for (unsigned seed = 1; seed <= 5; ++seed) {
        enter("scene_hall");
        auto& game = start(seed);
        const auto& hint = *game.item<game_object>("hint");
        int top_row = 0, hops = 0;
        for (int i = 0; i < 60 && game.run.hearts_left > 0; ++i) {
            // exchange() stores the present row and returns the one before; if they differ he has
            // got on, and the count starts anew.
            if (std::exchange(top_row, game.run.top_row) != game.run.top_row) hops = 0;
            // Allows 14 hops without a new row, enough to go round trees; the fifteenth means that
            // the hand leads nowhere.
            ASSERT_LT(hops++, 14) << "seed " << seed << ", row " << top_row;
            hop(hint.alpha > 0 ? places.at(hint.item("hand")->parent()->name) : front);
            run(700);
        }
    }
}

// The wake belongs to what floats: a hero who hops into it is saved, and it keeps the next one away.
TEST_F(road_crossing, carries_who_lands_beside_a_lily) {
    enter("scene_hall");
    auto& game = start(1);
    // Measured from the lily's middle, to both sides.
    constexpr float beside = 2 * crossy::run_state::player_half_width + 6;
    int lilies = 0;
    // A river is made at random and may have few lilies, so new ones are added until 20 have been
    // looked at.
    while (lilies < 20) {
        const auto& river = game.world->layer("lanes")->add<crossy::water_lane>(game.run, 1);
        // Far enough away for the first lily of a river to pass the check of distances.
        float last = -10'000;
        for (const auto& child : river.children()) {
            const auto* each = dynamic_cast<const crossy::floating_obstacle*>(child.get());
            // What is wider than a cell is no lily here; it is left out of the distances as well.
            if (!each || each->look.item.width > game.run.cell_width) continue;
            ++lilies;
            for (const float side : {-beside, beside})
                EXPECT_NE(river.land(2, 0, each->x + side).outcome, crossy::foothold::drowned);
            EXPECT_GT(std::abs(each->x - last), 60);
            last = each->x;
        }
    }
}

TEST_F(road_crossing, goes_on_for_coins_and_keeps_its_results) {
    enter("scene_hall");
    lib_database::set_stats_data("coins", 5);
    auto& game = start(1);
    // Some rows forward, so that there is a score to be kept when the hearts are gone.
    for (int i = 0; i < 3; ++i) hop(crossy_player::direction::front);
    lose(game);
    run(1500);
    ASSERT_EQ(open_popup(), "continue_minigame");
    answer("button_buy");
    run(1200);
    EXPECT_EQ(game.run.hearts_left, 1);
    // Going on costs three of the five coins and gives one heart.
    EXPECT_EQ(lib_database::coins(), 2);

    lose(game);                              // two coins are too few to be asked again
    run(1500);
    EXPECT_EQ(open_popup(), "game_over");
    const auto stats = utils::loadTable("crossy_stats");
    // The stored result is one less than the top row.
    EXPECT_EQ(stats["last"], game.run.top_row - 1);
    EXPECT_EQ(stats["best"], stats["last"]);
    EXPECT_GT(stats["score"], 0);
    EXPECT_EQ(stats["new_highscore"], true);
    EXPECT_EQ(engine::scenes::variable("new_hall_crossy"), 0.01);
    enter("scene_hall");
    EXPECT_EQ(engine::scenes::variable("new_hall_crossy"), false);  // paid out
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(road_crossing, keeps_every_point_when_the_app_is_left) {
    for (const char* type : {"applicationSuspend", "applicationExit"}) {
        // Otherwise the second pass could find the numbers of the first and pass without anything
        // being saved.
        utils::saveTable(nullptr, "crossy_stats");
        enter("scene_hall");
        // Entering the hall has paid out what the pass before had earned, so 0.01 further down can
        // come from this run alone. A missing entry reads as 0 too.
        EXPECT_EQ(save_file::read().value("/game_rewards/new_hall_crossy"_json_pointer, 0.0), 0) << type;
        auto& game = start(1);
        hop(crossy_player::direction::front);
        run(500);
        // No time passes between this and the checks, so all must be written while the event is
        // handled; after an exit there is no later.
        engine::events::dispatch({"system", {{"type", type}}});
        EXPECT_EQ(utils::loadTable("crossy_stats")["last"], game.run.top_row - 1) << type;
        EXPECT_EQ(save_file::read().value("/game_rewards/new_hall_crossy"_json_pointer, 0.0), 0.01) << type;
        // Wakes the game again before the next pass.
        engine::events::dispatch({"system", {{"type", "applicationResume"}}});
    }
}

// "Play again" drops nothing; a game that was left hands nothing over again, whenever the app is suspended.
TEST_F(road_crossing, pays_for_each_run_once) {
    double paid = 0;
    engine::mortal counter;
    engine::events::listen(counter, "coins_progress", [&](const engine::event& event) {
        // Coins progress from elsewhere lacks the mark "minigame" and isn't counted.
        if (event.fields.value("minigame", false)) paid += event.fields["progress"].get<double>();
    });
    enter("scene_hall");
    // Without coins nobody is asked whether to go on, and the lost game leads straight to
    // "game_over".
    lib_database::set_stats_data("coins", 0);
    lose(start(1));
    run(1500);
    ASSERT_EQ(open_popup(), "game_over");
    answer("button_restart");
    run(3000);
    ASSERT_EQ(engine::scenes::current(), "scene_crossy");
    EXPECT_EQ(open_popup(), "");
    // The restart pays nothing yet; what the first run has earned waits for the hall.
    EXPECT_EQ(paid, 0);

    press_back();
    // A hundred pairs, 30 ms apart, fall into all of the way back to the hall, so that one of them
    // would catch a reward handed over twice.
    for (int i = 0; i < 100; ++i) {
        for (const char* type : {"applicationSuspend", "applicationResume"})
            engine::events::dispatch({"system", {{"type", type}}});
        run(30);
    }
    ASSERT_EQ(engine::scenes::current(), "scene_hall");
    // Both runs at 0.01, the first not lost through the restart. Leaving the hall and coming back
    // must add nothing.
    EXPECT_DOUBLE_EQ(paid, 0.02);
    enter("scene_wardrobe");
    enter("scene_hall");
    EXPECT_DOUBLE_EQ(paid, 0.02);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(road_crossing, goes_on_for_a_video_that_is_watched_to_its_end) {
    enter("scene_hall");
    offer_videos();
    auto& game = start(1);
    lose(game);
    run(1500);
    // After the broken-off video the same question has to be there again, which the second pass
    // checks before it answers.
    for (const bool success : {false, true}) {
        ASSERT_EQ(open_popup(), "continue_minigame");
        answer("button_watch_video");
        // The heart is for the end of the video, not for its start.
        EXPECT_EQ(game.run.hearts_left, 0);
        end_video(success);
    }
    EXPECT_EQ(game.run.hearts_left, 1);
    EXPECT_EQ(open_popup(), "");

    run(1200);
    lose(game);
    run(1500);
    // Replaced while the question is already open, so its button still offers a video that can't
    // be shown.
    services::lib_ads.is_video_ready = [](std::string_view, bool) { return false; };  // gone since it was offered
    answer("button_watch_video");
    EXPECT_EQ(open_popup(), "continue_minigame") << "for coins";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(road_crossing, hears_a_car_from_where_it_has_got_to) {
    enter("scene_hall");
    // The channel that the next sound will get; if it is still free later, nothing has begun to
    // play.
    const int next = engine::audio::free_channel();
    crossy::field_sound car{{.loudest = 0.5f, .less_a_row = 0.1f, .rows = 5}};
    car.start("froggy_cars_sound_1", 7);
    run(500);
    // The car has been under way for 500 ms, but takes up no channel as long as nobody is near
    // enough to hear it.
    EXPECT_EQ(engine::audio::free_channel(), next);
    car.hear_from(4);
    // It starts in the middle, at the place it would have reached if it had been heard all along,
    // not at its beginning.
    EXPECT_GE(engine::audio::position(engine::audio::on_channel(next)), 500);
}

TEST_F(road_crossing, stands_still_while_the_app_is_away) {
    enter("scene_hall");
    auto& game = start(2);
    // Some seconds of play, so that the road has moved and there is a position that could change.
    play(game, 5);
    const double scrolled = game.run.scrolled;
    const float x = game.player->x;
    engine::loop::suspend();
    // Read right after suspend(), with no time in between for a later save.
    EXPECT_EQ(utils::loadTable("crossy_stats")["last"], game.run.top_row - 1);  // it may never come back
    engine::loop::resume(600);
    // Compared exactly: the time away must not be caught up, not even by a single frame.
    EXPECT_EQ(game.run.scrolled, scrolled);
    EXPECT_EQ(game.player->x, x);
}

}  // namespace
