/*
 * Plays real sound files and moves the audio's time by hand with audio::step, so that minutes of
 * music pass in moments. Each test starts the audio anew and ends it afterwards. Callbacks write
 * into `told` when a sound ends or is cut, and tests compare that text, the time `run` needed and
 * the positions and volumes the audio reports. Lengths are read from the files, not written down
 * here.
 */
#include "tests/paths.hpp"
#include "engine/sound.hpp"

#include <gtest/gtest.h>

#include "engine/files.hpp"

using namespace engine;

namespace {

const std::string tap = "sfx/general/button_sound.ogg", track = "sfx/music/album_BG_music.ogg";
const std::vector<std::string> instruments = {
    "drums", "bass", "piano", "guitar", "harph", "maracas", "clarinet", "trumpet", "sleigh"};

// Has nothing of its own: only how long it lives matters, as the owner of a sound's callback.
struct listener : mortal {};

class sounds_of_the_engine : public testing::Test {
protected:
    void SetUp() override {
        files::use(files::folder::resources, paths::resources);
        audio::start(false);
    }
    void TearDown() override { audio::end(); }

    // In steps of the game's length; answers how long it took until `done`, in ms.
    double run(double ms, const std::function<bool()>& done = [] { return false; }) {
        // `done` is asked before each step, so the answer is a whole number of steps and may be
        // late by one, about 17 ms. The tolerances of 40 ms leave room for that.
        double passed = 0;
        for (; passed < ms && !done(); passed += 1000.0 / 60) audio::step(1000.0 / 60);
        return passed;
    }
    // Each ending adds "ended " with 6 letters or "cut " with 4. The tests wait for the next one
    // by the size of `told`: more than 12 means that a third sound has ended.
    play_options telling(play_options options = {}) {
        options.owner = owner.get();
        options.on_complete = [this](bool completed) { told += completed ? "ended " : "cut "; };
        return options;
    }
    std::unique_ptr<listener> owner = std::make_unique<listener>();
    std::string told;
};

TEST_F(sounds_of_the_engine, started_together_stay_at_the_same_sample) {
    std::vector<std::pair<std::string, play_options>> loops;
    for (const auto& name : instruments) {
        // Loops -1 goes on without end. At volume 0 the sounds can't be heard, yet their positions
        // must move on together.
        loops.emplace_back("sfx/music/" + name + "_bg.ogg", play_options{.loops = -1, .volume = 0});
    }
    auto ids = audio::play_together(loops);
    for (int minute = 0; minute < 10; ++minute) {
        // Fades one instrument after another while other sounds start, one of them at another
        // pitch, to show that none of this shifts the loops against each other.
        audio::fade(ids[minute % 9], minute % 2 ? 0.0f : 1.0f, 1250);
        audio::play(tap, {.pitch = 1.3f});
        audio::play(track, {.fade_in = 500});
        audio::step(60'000);
        for (auto id : ids) EXPECT_EQ(audio::position(id), audio::position(ids[0]));
    }
    const double length = audio::duration(loops[0].first);
    // Ten steps of 60,000 ms have passed, and a loop's position starts again at each turn, so the
    // remainder by its length is left.
    EXPECT_NEAR(audio::position(ids[0]), std::fmod(600'000, length), 0.1);  // and with the game clock
}

TEST_F(sounds_of_the_engine, end_after_their_length_and_say_so_in_a_step) {
    audio::load(tap);
    const double length = audio::duration(tap);
    auto id = audio::play(tap, telling());
    EXPECT_NEAR(run(5000, [&] { return !told.empty(); }), length, 40);
    EXPECT_EQ(told, "ended ");
    EXPECT_FALSE(audio::playing(id));

    // Two loops are two repeats after the first time, three lengths in all.
    audio::play(tap, telling({.loops = 2}));
    EXPECT_NEAR(run(5000, [&] { return told.size() > 6; }), 3 * length, 40);
    audio::play(tap, telling({.pitch = 2}));
    EXPECT_NEAR(run(5000, [&] { return told.size() > 12; }), length / 2, 40);
    audio::play(tap, telling({.offset = length - 100}));
    EXPECT_NEAR(run(5000, [&] { return told.size() > 18; }), 100, 40);
}

TEST_F(sounds_of_the_engine, that_are_cut_say_so_in_the_next_step) {
    auto stopped = audio::play(tap, telling());
    audio::stop(stopped);
    EXPECT_EQ(told, "");
    EXPECT_FALSE(audio::playing(stopped));
    // However short, a step is what delivers the callback; `stop` itself calls nobody, so a caller
    // isn't interrupted by its own listener.
    audio::step(1);
    EXPECT_EQ(told, "cut ");

    auto faded = audio::play(track, telling());
    audio::fade_out(faded, 300);
    EXPECT_NEAR(run(1000, [&] { return told.size() > 4; }), 300, 40);

    audio::pause(faded = audio::play(track, telling()));
    audio::fade_out(faded, 300);                                         // there is nothing to hear
    EXPECT_FALSE(audio::paused(faded));

    auto replaced = audio::play(track, telling({.channel = 12}));
    // Starting on a taken channel cuts the sound that was there. The new one has no callback, so
    // `told` gets four cuts: stopped, faded, faded while paused, and replaced.
    auto newer = audio::play(tap, {.channel = 12});
    EXPECT_FALSE(audio::playing(replaced));
    EXPECT_TRUE(audio::playing(newer));
    audio::step(1);
    EXPECT_EQ(told, "cut cut cut cut ");
}

TEST_F(sounds_of_the_engine, outlive_their_owner_but_their_callbacks_do_not) {
    auto id = audio::play(tap, telling());
    // The sound goes on, but a callback may refer to things that went with its owner, so it must
    // not be called any more.
    owner.reset();
    audio::step(100);
    EXPECT_TRUE(audio::playing(id));
    run(1000);
    EXPECT_EQ(told, "");
}

TEST_F(sounds_of_the_engine, are_not_touched_through_outdated_ids) {
    auto old = audio::play(tap, {.channel = 20});
    run(1000);
    // The same channel now has another sound. The id must tell the two apart by more than the
    // channel, or each call below would hit the newer one.
    auto newer = audio::play(track, {.channel = 20, .volume = 0.5f});
    audio::stop(old);
    audio::pause(old);
    audio::set_volume(old, 0);
    audio::fade_out(old, 10);
    audio::seek(old, 5000);
    run(100);
    EXPECT_TRUE(audio::playing(newer));
    EXPECT_FLOAT_EQ(audio::volume(newer), 0.5f);
    EXPECT_NEAR(audio::position(newer), 100, 20);
    EXPECT_EQ(audio::on_channel(20), newer);
}

TEST_F(sounds_of_the_engine, fade_in_to_a_volume_and_out) {
    auto id = audio::play(track, {.volume = 0.8f, .fade_in = 1000});
    // Half of the fade to 0.8 is done, which makes 0.4.
    run(500);
    EXPECT_NEAR(audio::volume(id), 0.4, 0.02);
    audio::set_volume(id, 0.4f);                                         // goes on fading in, to the new volume
    run(500);
    EXPECT_NEAR(audio::volume(id), 0.4, 0.01);
    // Unlike `fade_out`, a fade to 0 leaves the sound playing, so it can be made louder again.
    audio::fade(id, 0, 500);
    run(2000);
    EXPECT_EQ(audio::volume(id), 0);
    EXPECT_TRUE(audio::playing(id));
    audio::pause(id);
    audio::fade(id, 1, 500);
    run(1000);
    EXPECT_EQ(audio::volume(id), 0);                                     // stands still with the sound
    audio::resume(id);
    run(600);
    EXPECT_EQ(audio::volume(id), 1);
}

TEST_F(sounds_of_the_engine, know_their_place) {
    for (const auto& file : {track, std::string("sfx/music/piano_bg.ogg")}) {  // one is streamed, one isn't
        auto id = audio::play(file, {.loops = -1});
        const double length = audio::duration(file);
        run(1000);
        EXPECT_NEAR(audio::position(id), 1000, 20);
        // One second before the end, 1500 ms carry the loop over its seam to 500.
        audio::seek(id, length - 1000);
        EXPECT_NEAR(audio::position(id), length - 1000, 1);
        run(1500);
        EXPECT_NEAR(audio::position(id), 500, 20);
        audio::pause(id);
        run(500);
        EXPECT_NEAR(audio::position(id), 500, 20);
        audio::resume(id);
        audio::pause_all();
        run(500);
        audio::resume_all();
        run(500);
        EXPECT_NEAR(audio::position(id), 1000, 40);
        audio::stop(id);
    }
}

TEST_F(sounds_of_the_engine, take_free_channels_behind_the_reserved_ones) {
    // Keeps channels 1 to 11 for sounds that name their channel, so 12 to 32 are left to be given
    // out, 21 in all. Channel 3 can still be asked for by number.
    audio::reserve(11);
    std::vector<play_id> ids;
    for (int i = 12; i <= 32; ++i) {
        ids.push_back(audio::play(track));
        EXPECT_EQ(ids.back().channel, i);
    }
    EXPECT_EQ(audio::free_channel(), 0);
    EXPECT_FALSE(audio::play(track));
    EXPECT_TRUE(audio::play(track, {.channel = 3}));
    // The list starts at channel 12, so its fifth entry is 16, the only free one for the next
    // sound.
    audio::stop(ids[4]);
    EXPECT_EQ(audio::play(track).channel, 16);
    EXPECT_FALSE(audio::play("sfx/general/no_such_sound.ogg"));
    EXPECT_FALSE(audio::load("sfx/sounds.json"));
}

}  // namespace
