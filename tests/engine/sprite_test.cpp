/*
 * Plays sprite sequences over a sheet of four frames and writes down each callback as a letter and
 * a frame number. A test compares that text, which shows the order of the phases as well as the
 * frames. The picture itself isn't needed, so the error about it is swallowed while a test runs.
 */
#include "engine/display/sprite.hpp"

#include "engine/guard.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

class a_sprite : public stepping {
protected:
    a_sprite() { set_error_listener([](auto&) { return true; }); }  // there is no such picture
    ~a_sprite() override { set_error_listener({}); }

    sprite& make(const json& sequences) {
        sprite& made = create<sprite>(
            image_sheet::from_json("sheet.png", {{"width", 20}, {"height", 10}, {"numFrames", 4}}),
            sprite_sequence::from_json(sequences));
        made.on_sprite = [&](sprite::phase phase) {
            // The phase's number picks the letter, so the letters must stay in the order of the
            // enum.
            told += "pnlbe"[static_cast<int>(phase)] + std::to_string(made.frame());
        };
        return made;
    }
    std::string told;
};

TEST_F(a_sprite, plays_its_sequence_once_and_again_from_the_start) {
    sprite& bell = make({{"name", "ring"}, {"start", 1}, {"count", 4}, {"time", 200}, {"loopCount", 1}});
    EXPECT_EQ(bell.width(), 20);
    bell.play();
    run(1000);
    EXPECT_EQ(told, "p1n2n3n4e4");
    EXPECT_FALSE(bell.playing());
    told.clear();
    bell.play();
    // Four frames in 200 ms are 50 ms each, so 100 ms bring the second and the third.
    run(100);
    EXPECT_EQ(told, "p1n2n3");
}

TEST_F(a_sprite, turns_back_loops_and_pauses) {
    sprite& fish = make({{{"name", "swim"}, {"frames", {3, 1, 2}}, {"loopDirection", "bounce"}},
                         {{"name", "rest"}, {"frames", {4, 99}}}});
    fish.play();
    run(80);  // without a time each step shows a frame
    // The numbers are places in the sequence, not frames of the sheet, which would begin with 3.
    // Bouncing shows neither end twice.
    EXPECT_EQ(told, "p1n2b3n2l1n2");
    fish.pause();
    run(100);
    EXPECT_EQ(fish.frame(), 2);
    fish.set_sequence("rest");
    // The sheet has no frame 99, so it is left out.
    EXPECT_EQ(fish.frame_count(), 1);
    EXPECT_FALSE(fish.playing());
}

TEST_F(a_sprite, may_leave_in_its_own_callback) {
    sprite& last = make({{"start", 1}, {"count", 2}});
    // The callback belongs to the sprite it removes. A single x shows that no later loop is
    // reported.
    last.on_sprite = [&](sprite::phase phase) { if (phase == sprite::phase::loop) told += "x", last.remove(); };
    last.play();
    run(200);
    EXPECT_EQ(told, "x");
}

}  // namespace
