// Drawing at the easel, as a child does it.
#include <cstring>
#include <fstream>

#include "engine/scenes.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/items/common/stored_drawing.hpp"
#include "game/minigames/drawing/drawing_game.hpp"
#include "game/minigames/drawing/sheet.hpp"
#include "tests/game/copying_child.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

using engine::point;

// Plays the drawing game through simulated touches and judges it by the pixels of its printed
// sheet. The fixture enters the art room; start() has to come first in each test, since it sets
// the game pointer that the helpers read. Strokes, taps and drags go in as a finger, run() lets
// the game's time pass, and colour_at() finds the pixel under a point of the screen. What was
// stored is checked by leaving and opening the game again.
class at_the_easel : public minigame_playing {
protected:
    at_the_easel() { enter("scene_artroom"); }

    void start() {
        game = &open_game<drawing_game>("scene_artroom_mg2");
        run(2000);                           // the wheel turns in
    }
    void leave() {
        press_back();
        run(4000);
        EXPECT_EQ(engine::scenes::current(), "scene_artroom");
    }

    static constexpr std::uint32_t white = 0xffffffff;
    std::string print() const { return engine::print(*game->item("sheet")); }
    // A print begins with two 32-bit integers, the first being its width in pixels; then come the
    // pixels, four bytes each, row by row. The sheet's own origin is its middle, so half its size
    // is added before scaling: on a sheet of 300 units printed 600 pixels wide, x = -50 becomes
    // (-50 + 150) * 2 = 200. The index isn't checked, so the point has to lie on the sheet.
    std::uint32_t colour_at(point at, const std::string& print) const {
        std::int32_t size[2];
        std::memcpy(size, print.data(), sizeof size);
        const point own = game->item("sheet")->to_local(at);
        const float part = float(size[0]) / drawing::sheet::size, half = drawing::sheet::size / 2;
        const int x = int((own.x + half) * part), y = int((own.y + half) * part);
        std::uint32_t colour;
        std::memcpy(&colour, print.data() + sizeof size + 4 * std::size_t(y * size[0] + x), sizeof colour);
        return colour;
    }
    // Prints the whole sheet on each call; whoever looks at many points takes one print() and asks
    // colour_at().
    bool is_painted(point at) const { return colour_at(at, print()) != white; }

    static void stroke(float y) { drag({150, y}, {300, y}); }
    // The wait lets one step finish before the next begins. Tests about hasty fingers tap the
    // button directly instead.
    void press(const char* button) {
        tap(game->item(button)->to_content({}));
        run(500);
    }
    bool can_press(const char* button) const { return !game->item<round_button>(button)->grayscaled(); }

    drawing_game* game = nullptr;
};

TEST_F(at_the_easel, strokes_have_no_gaps_however_fast_the_finger_is) {
    start();
    float y = 60;
    // The same 220 units in less and less hurry: the shorter the time, the further apart the
    // points the game gets to join.
    for (const double ms : {20.0, 60.0, 1000.0}) {
        drag({130, y}, {350, y}, ms);
        const std::string seen = print();
        const std::uint32_t paint = colour_at({130, y}, seen);
        EXPECT_NE(paint, white);
        for (float x = 130; x < 320; x += 2) ASSERT_EQ(colour_at({x, y}, seen), paint) << ms << " ms, at " << x;
        // Halfway to the next line, so the next stroke starts on white paper and can't borrow
        // paint from this one.
        EXPECT_EQ(colour_at({200, y + 30}, seen), white);
        y += 60;
    }
}

TEST_F(at_the_easel, a_hand_paints_until_something_is_painted) {
    start();
    copying_child child;
    tap({90, 160});
    EXPECT_TRUE(child.copies_one()) << "that was beside the sheet";
    run(100);
    EXPECT_TRUE(can_press("undo_button"));
    EXPECT_FALSE(child.copies_one());
}

TEST_F(at_the_easel, a_hasty_stroke_after_undo_is_drawn_and_stays) {
    start();
    stroke(100);
    // Not through press(), whose 500 ms would let the undo finish before the stroke begins.
    tap(game->item("undo_button")->to_content({}));
    stroke(200);
    run(500);
    EXPECT_FALSE(is_painted({200, 100}));
    EXPECT_TRUE(is_painted({200, 200}));
}

TEST_F(at_the_easel, each_of_several_quick_presses_takes_a_step_back) {
    start();
    for (const float y : {60.f, 110.f, 160.f, 210.f}) stroke(y);
    for (int i = 0; i < 3; ++i) tap(game->item("undo_button")->to_content({})), run(100);
    run(500);
    EXPECT_TRUE(is_painted({200, 60}));
    EXPECT_FALSE(is_painted({200, 110}));
    EXPECT_EQ(game->item("undo_button")->x_scale, 1);
}

TEST_F(at_the_easel, the_last_five_steps_can_be_taken_back) {
    start();
    EXPECT_FALSE(can_press("undo_button"));
    // The strokes lie at 40, 85, 130, 175, 220 and 265. Five steps back take them from 265 down to
    // 85, and the one at 40 has to stay.
    for (int i = 0; i < 6; ++i) stroke(40 + 45 * float(i));
    for (int i = 0; i < 5; ++i) {
        EXPECT_TRUE(can_press("undo_button"));
        press("undo_button");
        EXPECT_FALSE(is_painted({200, 265 - 45 * float(i)}));
    }
    EXPECT_FALSE(can_press("undo_button"));
    EXPECT_TRUE(is_painted({200, 40}));

    press("clear_button");
    EXPECT_FALSE(is_painted({200, 40}));
    press("undo_button");
    EXPECT_TRUE(is_painted({200, 40}));

    press("clear_button");
    stroke(200);
    press("undo_button");
    EXPECT_FALSE(can_press("undo_button"));      // the sheet was cleared for good
    EXPECT_FALSE(is_painted({200, 40}));
    EXPECT_FALSE(is_painted({200, 200}));
}

TEST_F(at_the_easel, stickers_stay_where_they_are_put) {
    start();
    const point strip = game->item("stickers")->to_content({});
    drag(strip, {200, 100}, 400);
    EXPECT_TRUE(is_painted({200, 100}));
    press("undo_button");
    EXPECT_FALSE(is_painted({200, 100}));
    drag(strip, {strip.x + 40, strip.y}, 400);   // beside the sheet
    // The first sticker was already taken back, so the button is grey only if the second one left
    // no step behind.
    EXPECT_FALSE(can_press("undo_button"));
}

TEST_F(at_the_easel, a_picture_outlives_whatever_happens) {
    start();
    stroke(100);
    EXPECT_FALSE(stored_drawing().is_unfinished());
    run(1100);                                       // the child has paused
    engine::files::finish_writing();
    EXPECT_TRUE(stored_drawing().is_unfinished());   // this is all that is left when the game is killed
    // This finger isn't lifted before the game is suspended, so a stroke still under way has to
    // survive as well.
    finger(engine::touch_phase::began, {150, 200});
    finger(engine::touch_phase::moved, {250, 200});
    engine::loop::suspend();
    engine::loop::resume(60);
    run(100);
    EXPECT_TRUE(is_painted({200, 100}));
    EXPECT_TRUE(is_painted({200, 200}));
    leave();
    EXPECT_EQ(utils::loadTable("art_drawing_snapshots"), engine::json::array({1}));

    // An array that is never closed, with a text where a number belongs. The picture has to come
    // back all the same, and the next one stored gets the number 2 and replaces the file of the
    // first.
    std::ofstream(folder / "art_drawing_snapshots") << "[\"../session.dat\", 5";
    start();
    EXPECT_TRUE(is_painted({200, 100}));
    stroke(250);
    leave();
    EXPECT_EQ(utils::loadTable("art_drawing_snapshots"), engine::json::array({2}));
    EXPECT_FALSE(utils::fileExists("art_drawing_snapshot_1_1.png"));
    start();
    EXPECT_TRUE(is_painted({200, 100}) && is_painted({200, 250}));
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
