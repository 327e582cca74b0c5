/*
 * Plays sounds and music in simulated time and looks at the result on the audio channels. run()
 * moves the engine and the audio on together, so that minutes of music pass without waiting for
 * them. A scene's instruments are looked for on channels 1 to 9, single tracks on 10 and 11, the
 * ambient sound on 14. The session and the settings are global, so the fixture sets them afresh
 * before each test.
 */
#include "tests/paths.hpp"
#include "game/frame/sounds.hpp"

#include <filesystem>

#include "engine/files.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

// The order is that of the channels: drums on 1, sleigh on 9. heard() turns an index into a
// channel and the expected strings follow this order, so moving a name breaks both.
const std::vector<std::string> names = {
    "drums", "bass", "piano", "guitar", "harph", "maracas", "clarinet", "trumpet", "sleigh"};

class the_sound_manager : public stepping {
protected:
    the_sound_manager() {
        files::use(files::folder::resources, paths::resources);
        files::use(files::folder::documents, std::filesystem::temp_directory_path());
        // A fixed seed makes random choices the same in each run of a test.
        random_source().seed(1);
        session = {};
        session.music = session.sound = true;
        // The expected volumes below rest on these two: a sound with factor 0.5 is heard at 0.5 *
        // 0.8 = 0.4.
        session.music_volume = 0.5;
        session.sound_volume = 0.8;
        tavrin_settings = {};
        tavrin_settings.session_data_file = "sounds_test_session.dat";
        audio::start(false);
        sounds::load();
        events::listen(told, "sound_settings", [this](const event& event) { changes.push_back(event.fields); });
    }
    ~the_sound_manager() override {
        // The reverse of the constructor: the sounds go while the audio they play on is still
        // there.
        sounds::destroy();
        audio::end();
    }

    // Takes whole steps until at least ms have passed, so it can overshoot by less than one step.
    // The times in the tests leave room for that.
    static void run(double ms) {
        for (double passed = 0; passed < ms; passed += step_ms) {
            step();
            audio::step(step_ms);
        }
    }
    // The instruments that are heard, in the order of their channels.
    static std::string heard() {
        std::string all;
        for (std::size_t i = 0; i < names.size(); ++i) {
            // A channel that plays at volume 0 is left out. The space after each name lets a test
            // count the players by counting spaces.
            if (audio::volume(audio::on_channel(static_cast<int>(i) + 1)) > 0) all += names[i] + " ";
        }
        return all;
    }

    struct : mortal {} told;
    std::vector<json> changes;
};

TEST_F(the_sound_manager, lets_each_scene_hear_its_instruments) {
    const std::pair<std::string, std::string> scenes[] = {
        {"scene_hall", "bass piano harph maracas "},
        {"scene_wardrobe", "harph maracas "},
        {"scene_gym", "drums bass guitar trumpet "},
        {"scene_musicroom", ""},
    };
    for (const auto& [scene, instruments] : scenes) {
        sounds::bg_music(scene, true);
        // Long enough for the change to settle. An instrument that is still fading out has a
        // volume above 0 and would be counted.
        run(1300);
        EXPECT_EQ(heard(), instruments) << scene;
    }
    EXPECT_TRUE(audio::playing(audio::on_channel(1)));  // unheard, in step
}

TEST_F(the_sound_manager, lets_guests_come_and_go) {
    sounds::bg_music("scene_wardrobe", true);
    // Guests change every 34'286 ms. This stops 100 ms before the first change; the 700 ms in the
    // loop lead to 600 ms after it, and the remaining 33'586 ms to 100 ms before the next.
    run(34'286 - 100);
    EXPECT_EQ(heard(), "harph maracas ");
    std::size_t players = 2;
    for (int i = 0; i < 6; ++i) {
        run(700);
        const auto now = std::ranges::count(heard(), ' ');
        // Exactly one player joins or leaves at a change, so a count that stays the same fails as
        // well.
        EXPECT_EQ(std::abs(now - static_cast<long>(players)), 1);
        players = now;
        run(34'286 - 700);
    }
}

TEST_F(the_sound_manager, lets_the_sleigh_and_the_maracas_take_turns_at_christmas) {
    tavrin_settings.item_packs["christmas"] = true;
    sounds::bg_music("scene_chemistryroom", true);  // another room's music carries the rhythm on
    sounds::bg_music("scene_hall", true);
    // Counted from here, the looks fall at 17, 18, 51, 53, 119 and 121.5 seconds. The sleigh comes
    // in between 17 and 18, leaves between 51 and 53 and is back between 119 and 121.5.
    run(17'000);
    EXPECT_EQ(heard(), "bass piano harph maracas ");
    run(1000);
    EXPECT_EQ(heard(), "bass piano harph sleigh ");
    run(33'000);
    // Guests may have changed the rest by now, so only the end is compared; the sleigh is the last
    // of the names.
    EXPECT_TRUE(heard().ends_with("sleigh "));
    run(2000);
    EXPECT_TRUE(heard().find("sleigh") == std::string::npos && heard().find("maracas") != std::string::npos);
    run(66'000);
    EXPECT_EQ(heard().find("sleigh"), std::string::npos);
    run(2500);
    EXPECT_TRUE(heard().ends_with("sleigh "));
    sounds::bg_music();
    run(1300);
    EXPECT_EQ(heard(), "");
    // Long enough for further turns to fall due: none of them may bring an instrument back after
    // the music has ended.
    run(70'000);
    EXPECT_EQ(heard(), "");
}

TEST_F(the_sound_manager, changes_tracks_between_two_channels) {
    sounds::bg_music("scene_hall", true);
    run(1300);
    sounds::bg_music("album_BG_music");
    const auto first = audio::on_channel(10);
    run(1300);
    EXPECT_EQ(heard(), "");
    EXPECT_FLOAT_EQ(audio::volume(first), 0.5f);
    // The same track again starts anew on the other channel: after 600 ms both play, after 1300 ms
    // channel 10 is empty.
    sounds::bg_music("album_BG_music");
    run(600);
    EXPECT_TRUE(audio::playing(first) && audio::playing(audio::on_channel(11)));
    run(700);
    EXPECT_FALSE(audio::on_channel(10));
    sounds::bg_music("no_music");
    run(1300);
    EXPECT_FALSE(audio::on_channel(10) || audio::on_channel(11));
}

TEST_F(the_sound_manager, lets_one_of_two_twins_be_heard) {
    int ended = 0;
    const auto play = [&] {
        return sounds::play_sound("button_sound", {.owner = told, .on_complete = [&](bool) { ++ended; }});
    };
    // Both start at the same moment, so the second is silent, as two would only be louder. It
    // still runs to its end and calls on_complete, which is why three endings are counted below,
    // with the one started 50 ms later.
    const auto first = play(), twin = play();
    EXPECT_GT(audio::volume(first), 0);
    EXPECT_EQ(audio::volume(twin), 0);
    run(50);
    EXPECT_GT(audio::volume(play()), 0);
    engine::play_id held;
    sounds::stop_play_sound(held, "laptop_open");
    sounds::stop_play_sound(held, "laptop_open");                        // takes the first one's place
    EXPECT_GT(audio::volume(held), 0);
    run(3000);
    EXPECT_EQ(ended, 3);
}

TEST_F(the_sound_manager, keeps_endless_sounds_running_while_sound_is_off) {
    // Has an end, unlike the next one with loops = -1. That decides what becomes of them when
    // sound goes off: this one is stopped, the endless one runs on at volume 0 and can be heard
    // again later.
    const auto effect = sounds::play_sound("album_BG_music");
    const auto endless = sounds::play_sound("piano_bg", {.factor = 0.5f, .loops = -1});
    sounds::ambient_sound("guitar_bg");
    run(1300);
    const auto ambient = audio::on_channel(14);
    EXPECT_FLOAT_EQ(audio::volume(endless), 0.4f);
    EXPECT_FLOAT_EQ(audio::volume(ambient), 0.8f);

    EXPECT_FALSE(sounds::toggle_sound(false));
    EXPECT_FALSE(audio::playing(effect));
    EXPECT_TRUE(audio::playing(endless) && audio::playing(ambient));
    EXPECT_EQ(audio::volume(endless) + audio::volume(ambient), 0);
    // While sound is off a plain sound gives no id; a forced or an endless one still starts.
    EXPECT_FALSE(sounds::play_sound("button_sound"));
    EXPECT_TRUE(sounds::play_sound("button_sound", {.force = true}));
    EXPECT_TRUE(sounds::play_sound("button_sound", {.loops = -1}));
    EXPECT_EQ(sounds::get_original_volume("button_sound"), 0);

    EXPECT_TRUE(sounds::toggle_sound(true));
    EXPECT_FLOAT_EQ(audio::volume(endless), 0.4f);
    EXPECT_FLOAT_EQ(audio::volume(ambient), 0.8f);
    EXPECT_EQ(changes, (std::vector<json>{
        {{"mode", "sounds"}, {"state", false}, {"volume", 0.0f}, {"change", "state"}},
        {{"mode", "sounds"}, {"state", true}, {"volume", 0.8f}, {"change", "state"}},
    }));
}

TEST_F(the_sound_manager, plays_music_unheard_while_it_is_off) {
    sounds::toggle_music(false);
    sounds::bg_music("scene_hall", true);
    run(1300);
    EXPECT_EQ(heard(), "");
    sounds::toggle_music(true);
    // No run() in between: the instruments are back at once, without a fade.
    EXPECT_EQ(heard(), "bass piano harph maracas ");
    // Two toggles of music give four events, where two toggles of sound gave two. The third
    // already has the state true, so it belongs to switching on.
    EXPECT_EQ(changes.size(), 4u);
    EXPECT_EQ(changes[2], json({{"mode", "music"}, {"state", true}, {"volume", 0.5f}, {"change", "volume"}}));

    // The last argument carries the volume over to music that is playing. Without it, as in the
    // next test, only later sounds get it.
    sounds::set_volumes(sounds::kind::music, 0.25f, true);
    EXPECT_FLOAT_EQ(audio::volume(audio::on_channel(2)), 0.25f);
    EXPECT_EQ(session.music_volume, 0.25);
}

TEST_F(the_sound_manager, sets_the_volume_of_sounds_that_start_later) {
    const auto id = sounds::play_sound("album_BG_music");
    sounds::set_volumes(sounds::kind::sound, 0.5f);
    EXPECT_FLOAT_EQ(audio::volume(id), 0.8f);
    EXPECT_FLOAT_EQ(sounds::get_original_volume("album_BG_music"), 0.5f);
    sounds::set_volume(id, 0.5f);
    // Reckoned from the new volume, not from the 0.8 it started with: 0.5 * 0.5 = 0.25.
    EXPECT_FLOAT_EQ(audio::volume(id), 0.25f);
}

TEST_F(the_sound_manager, never_doubles_held_sounds) {
    play_id held;
    // The id is copied, since the next call puts the new sound's id into held. The old sound goes
    // on briefly beside the new one: it still plays after 50 ms and is gone after 150.
    const auto first = sounds::stop_play_sound(held, "album_BG_music");
    const auto second = sounds::stop_play_sound(held, "album_BG_music");
    EXPECT_EQ(held, second);
    run(50);
    EXPECT_TRUE(audio::playing(first) && audio::playing(second));
    run(100);
    EXPECT_FALSE(audio::playing(first));

    play_id full;
    EXPECT_TRUE(sounds::play_full_sound(full, "button_sound"));
    // Refused while the sound held in full is still playing; after a second it has ended and can
    // start again.
    EXPECT_FALSE(sounds::play_full_sound(full, "button_sound"));
    run(1000);
    EXPECT_TRUE(sounds::play_full_sound(full, "button_sound"));
}

TEST_F(the_sound_manager, plays_event_sounds_late_in_their_middle_or_not_at_all) {
    const auto id = sounds::play_event_sound("a_yawn", {{.factor = 0.5f}, true, 500});
    EXPECT_EQ(id.channel, 12);
    EXPECT_NEAR(audio::position(id), 500, 1);
    // So late that nothing is left to play, so no id comes back, just as for an unknown event.
    EXPECT_FALSE(sounds::play_event_sound("a_yawn", {{}, true, 60'000}));
    EXPECT_FALSE(sounds::play_event_sound("no_such_event"));

    const auto mouth = sounds::play_event_sound("a_yawn");
    EXPECT_EQ(mouth.channel, 32);
    // Takes the same channel 32 and so cuts the first yawn short.
    sounds::play_event_sound("b_yawn");
    EXPECT_FALSE(audio::playing(mouth));
    EXPECT_EQ(audio::file(audio::on_channel(32)), sounds::find("b_yawn")->filename);
}

}  // namespace
