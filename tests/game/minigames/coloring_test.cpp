// The colouring book, as a child uses it.
#include <fstream>

#include "engine/files.hpp"
#include "game/frame/lib_database.hpp"
#include "game/items/common/color_page.hpp"
#include "game/minigames/coloring/coloring_game.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

// Colours a page of the real game by taps and drags, and judges by what has been stored. body()
// reads one region from the file, so a change counts once it is written, not when it is seen.
// Coins, videos or an older file have to be prepared before start(), which opens the game. The
// remaining helpers choose pencils and press buttons at their places on the screen.
class coloring_book : public minigame_playing {
protected:
    coloring_book() { enter("scene_artroom"); }

    void start() {
        game = &open_game<coloring_game>("scene_artroom_mg3");
        run(1500);                           // the pencils roll in
    }

    // The unicorn's body, in the file.
    static colored_region body() {
        // The last change may still be waiting to be written; without this the older state could
        // be read.
        engine::files::finish_writing();
        return load_colored_regions()[0][17];
    }
    static void fill_body() { tap({290, 220}), run(100); }

    // The values are heights on the screen, used as y at x = 470, so they must follow the pencils
    // if those are moved.
    enum pencil { hearts = 20, glitter = 110, dark_green = 200 };  // where they lie
    static void take(pencil y) { tap({470, float(y)}), run(700); }
    static void pull_out(pencil y) { drag({470, float(y)}, {390, float(y) + 10}), run(700); }
    void press(const char* button) {
        tap(game->item(button)->to_content({}));
        run(500);
    }
    void press_price() {
        const auto& pencils = *game->item<coloring::pencils>("colors");
        // Taken once for both taps, as the price may be gone after the first.
        const auto at = pencils.item("price")->to_content({});
        tap(at);
        tap(at);                             // in haste
        run(1000);
    }

    coloring_game* game = nullptr;
};

TEST_F(coloring_book, keeps_every_change_and_takes_it_back) {
    start();
    EXPECT_FALSE(body().is_colored());
    fill_body();
    EXPECT_EQ(body().color, 3);
    pull_out(dark_green);
    fill_body();
    EXPECT_EQ(body().color, 1);
    press("undo_button");
    EXPECT_EQ(body().color, 3);
    press("clear_button");
    EXPECT_FALSE(body().is_colored());
    // Clearing is a step like any other: the first undo brings back colour 3, the second takes
    // away the fill that made it.
    press("undo_button");
    EXPECT_EQ(body().color, 3);
    press("undo_button");
    EXPECT_FALSE(body().is_colored());
    EXPECT_TRUE(game->item<round_button>("undo_button")->grayscaled());
    EXPECT_TRUE(game->item<round_button>("clear_button")->grayscaled());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(coloring_book, sells_patterns_and_glitter_once_a_visit) {
    lib_database::set_stats_data("coins", 7);
    start();
    take(glitter);
    fill_body();
    EXPECT_EQ(body(), colored_region{.color = 3});   // still locked
    press_price();
    // Three coins, taken once: 7 become 4, although press_price() taps twice. The pattern below
    // needs no second payment.
    EXPECT_EQ(lib_database::coins(), 4);

    take(hearts);
    fill_body();
    take(glitter);
    fill_body();
    // Pattern and glitter lie on the colour together, and on_top names the one that came last;
    // undoing the glitter puts the pattern on top again.
    EXPECT_EQ(body(), (colored_region{.color = 3, .glitter = 1, .pattern = 1, .on_top = "glitter"}));
    press("undo_button");
    EXPECT_EQ(body(), (colored_region{.color = 3, .pattern = 1, .on_top = "pattern"}));
    take(dark_green);
    fill_body();
    press("undo_button");
    EXPECT_EQ(body(), colored_region{.color = 3});   // what the new colour covered stays away
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(coloring_book, unlocks_for_a_video_that_is_watched_to_its_end) {
    offer_videos();
    start();
    // The broken-off video comes first: it must leave the glitter locked and the price still there
    // to be pressed for the second one.
    for (const bool success : {false, true}) {
        press_price();
        answer("button_watch_video");
        end_video(success);
        take(glitter);
        fill_body();
        EXPECT_EQ(body().glitter, success ? 1 : 0);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(coloring_book, reads_what_older_games_wrote) {
    // One page with four plain numbers, written before the game opens. Afterwards there are 8
    // pages, the 2 is kept, and region 17, which the old page didn't have, can be coloured.
    std::ofstream(folder / "art_colorbook_colors") << "[[1, 2, 99, -4]]";
    start();
    fill_body();
    engine::files::finish_writing();
    const auto book = load_colored_regions();
    EXPECT_EQ(book.size(), 8u);
    EXPECT_EQ(book[0][1].color, 2);
    EXPECT_EQ(body().color, 3);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
