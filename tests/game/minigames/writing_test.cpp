// Writing in the sand, as a child does it.
#include <cstring>

#include "engine/display/saved_image.hpp"
#include "game/minigames/writing/rake.hpp"
#include "game/minigames/writing/writing_game.hpp"
#include "tests/game/copying_child.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

using engine::point, engine::touch_phase;

namespace {

// Draws in the writing game's sand by touch and reads the canvas pixels back to see where grooves
// are. The fixture enters the classroom, opens the game and lets it run before a test's first
// touch. Places are measured from the sand's middle: on_screen turns them into points for the
// finger, and written takes the same places to look up the result. Some tests also watch the rake,
// which stays below the sand's view until there is enough to smooth.
class in_the_sand : public minigame_playing {
protected:
    in_the_sand() {
        enter("scene_classroom");
        game = &open_game<writing_game>("scene_classroom_mg4");
        run(1500);
    }
    // Whether there is a groove at each of these places, from the sand's middle.
    std::vector<bool> written(const std::vector<point>& places) const {
        const auto& canvas = *game->item<game_object>("sand")->item<engine::picture>("canvas");
        const std::string print = engine::print(const_cast<engine::picture&>(canvas));
        // The print starts with width and height as two 32-bit numbers, then has four bytes a
        // pixel, row after row. They are copied out because a string's bytes need not be aligned
        // for an int.
        std::int32_t size[2];
        std::memcpy(size, print.data(), sizeof size);
        std::vector<bool> found;
        for (const point at : places) {
            // Half is added because places count from the middle: x = 0 falls on half the width, x
            // = -canvas.w / 4 on a quarter. Places must lie within the canvas, as the index is not
            // checked.
            const int x = int((at.x / canvas.w + 0.5f) * float(size[0]));
            const int y = int((at.y / canvas.h + 0.5f) * float(size[1]));
            found.push_back(print[sizeof size + 4 * std::size_t(y * size[0] + x) + 3] != 0);
        }
        return found;
    }
    point on_screen(point in_sand) const { return game->item("sand")->to_content(in_sand); }
    static std::vector<point> line(point from, point to) {
        std::vector<point> all;
        for (float part = 0; part <= 1; part += 0.01f)
            all.push_back({from.x + part * (to.x - from.x), from.y + part * (to.y - from.y)});
        return all;
    }

    writing_game* game = nullptr;
};

TEST_F(in_the_sand, a_stroke_has_no_gaps_however_fast_the_finger_is) {
    float y = -80;
    for (const double ms : {10.0, 40.0, 100.0, 1000.0}) {
        drag(on_screen({-180, y}), on_screen({180, y + 18}), ms);
        // The checked line keeps 22 inside both ends of the stroke. The stroke rises 18 over 360,
        // so it is about 1 up at -158 and 17 up at 158.
        const auto seen = written(line({-158, y + 1}, {158, y + 17}));
        EXPECT_EQ(std::ranges::count(seen, false), 0) << ms;
        y += 40;
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(in_the_sand, the_rake_comes_when_it_is_needed_and_smooths_what_it_passes) {
    auto& rake = *game->item<writing::rake>("rake");
    tap(on_screen({0, 0}));
    run(1000);
    EXPECT_LT(rake.to_content({}).y, 0) << "a dot is nothing to rake";
    drag(on_screen({-100, 0}), on_screen({100, 0}));
    drag(on_screen({-100, 70}), on_screen({100, 70}));
    run(1000);
    const point home = rake.to_content({});
    finger(touch_phase::began, home);
    run(200);
    // The finger holds the rake 65 to the right of the part meant to smooth, so it goes from 165
    // to -35 while that part passes from 100 to -100.
    const float handle = 65;
    for (float x = 100; x >= -100; x -= 10) finger(touch_phase::moved, on_screen({x + handle, 0}));
    finger(touch_phase::ended, on_screen({-100 + handle, 0}));
    run(1000);
    EXPECT_EQ(rake.to_content({}), home);
    // Only the groove at height 0 was raked; the one at 70 shows that the rest of the sand is left
    // alone.
    EXPECT_EQ(written({{0, 0}, {-50, 0}, {0, 70}}), (std::vector<bool>{false, false, true}));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(in_the_sand, a_hand_writes_until_something_is_written) {
    copying_child child;
    for (const float x : {-185.f, -170.f}) tap(on_screen({x, 0}));
    EXPECT_TRUE(child.copies_one()) << "that was beside the sand";
    EXPECT_EQ(written({{-35, 0}}), std::vector<bool>{true});
    EXPECT_FALSE(child.copies_one());
}

TEST_F(in_the_sand, a_stroke_that_the_system_ends_is_forgotten) {
    load_settings({.store = "play"});  // whose phones may forget the whole picture
    finger(touch_phase::began, on_screen({-100, 0}));
    finger(touch_phase::moved, on_screen({0, 0}));
    // The finger is still down here and no end of the touch is ever sent, so the half-drawn stroke
    // must go by itself.
    engine::loop::suspend();
    engine::loop::resume(60);
    run(1000);
    EXPECT_EQ(written({{-50, 0}}), std::vector<bool>{false});
    EXPECT_LT(game->item("rake")->to_content({}).y, 0);
    game->item<round_button>("back_button")->press();
    run(3000);
    EXPECT_EQ(engine::scenes::current(), "scene_classroom");
    EXPECT_EQ(engine::scenes::variable("new_classroom_writting"), false) << "paid";
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
