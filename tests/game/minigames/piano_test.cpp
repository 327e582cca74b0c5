// The piano under several fingers, and its lessons.
#include "game/minigames/piano/piano_game.hpp"
#include "game/minigames/piano/songs.hpp"
#include "game/minigames/piano/teacher.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

using engine::point, engine::touch_phase, piano::piano_key;

namespace {

class at_the_piano : public minigame_playing {
protected:
    at_the_piano() {
        enter("scene_musicroom");
        game = &open_game<piano_game>("scene_musicroom_mg1");
        run(1500);
    }
    piano_key& key(int number) const {
        return *game->item<piano::keyboard>("keyboard")->item<piano_key>("key_" + std::to_string(number));
    }
    point on(int number) const { return key(number).to_content({0, 40}); }
    static bool sounds(const piano_key& key) { return engine::audio::playing(key.rings); }
    std::vector<int> asked() const {
        std::vector<int> found;
        for (int number = 0; number < piano::white_keys + piano::black_keys; ++number)
            if (key(number).asks()) found.push_back(number);
        return found;
    }
    void tap_song(int button) const { tap(game->layer("button_" + std::to_string(button))->to_content({})); }
    bool is_lit(int button) const { return game->item("button_" + std::to_string(button) + "_active")->visible; }

    piano_game* game = nullptr;
};

TEST_F(at_the_piano, keys_sound_in_the_step_of_their_touch_for_every_finger) {
    for (int number = 2; number < 7; ++number) {
        finger(touch_phase::began, on(number), number);
        EXPECT_TRUE(sounds(key(number)));
    }
    const engine::play_id held = key(3).rings;
    finger(touch_phase::moved, {on(3).x - 18, on(3).y}, 3);
    EXPECT_EQ(key(3).rings, held) << "it trembles";
    finger(touch_phase::moved, on(8), 3);
    EXPECT_FALSE(key(3).is_down());
    EXPECT_TRUE(sounds(key(8))) << "it has glided on";
    finger(touch_phase::ended, on(8), 3);
    EXPECT_FALSE(key(8).is_down());
    EXPECT_TRUE(key(4).is_down()) << "the others lie still";

    finger(touch_phase::began, game->layer("button_3")->to_content({}), 9);
    finger(touch_phase::moved, on(10), 9);
    EXPECT_FALSE(key(10).is_down()) << "that finger began elsewhere";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(at_the_piano, every_song_is_shown_and_then_taught) {
    for (int button = 1; button <= 5; ++button) {
        const piano::song& song = piano::songs()[std::size_t(button - 1)];
        double length = 200;
        for (std::size_t i = 0; i + 1 < song.size(); ++i) length += song[i].delay;
        tap_song(button);
        run(length - 300);
        EXPECT_TRUE(asked().empty()) << "it is still being shown";
        run(300);
        for (const piano::note& note : song) {
            if (note.keys.empty()) continue;
            std::vector<int> wanted = note.keys;
            std::ranges::sort(wanted);
            ASSERT_EQ(asked(), wanted);
            constexpr int wrong = 11;                // in no song
            finger(touch_phase::began, on(wrong));
            EXPECT_FALSE(key(wrong).is_down());
            finger(touch_phase::ended, on(wrong));
            finger(touch_phase::began, on(wanted.back()));
            for (const int number : wanted)
                EXPECT_TRUE(key(number).is_down() && sounds(key(number))) << "the whole chord";
            finger(touch_phase::ended, on(wanted.back()));
            run(20);
        }
        EXPECT_TRUE(asked().empty());
        EXPECT_FALSE(is_lit(button));
        finger(touch_phase::began, on(3));
        EXPECT_TRUE(sounds(key(3))) << "free again";
        finger(touch_phase::ended, on(3));
    }
    game->item<round_button>("back_button")->press();
    run(3000);
    EXPECT_EQ(engine::scenes::current(), "scene_musicroom");
    EXPECT_EQ(engine::scenes::variable("new_musicroom_piano"), false) << "paid";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(at_the_piano, a_song_ends_when_its_button_is_touched_again) {
    tap_song(1);
    run(1000);
    tap_song(2);
    EXPECT_FALSE(is_lit(1));
    EXPECT_TRUE(is_lit(2));
    tap_song(2);
    run(2000);
    EXPECT_FALSE(is_lit(2));
    for (int number = 0; number < piano::white_keys; ++number) EXPECT_FALSE(key(number).is_down());
}

}  // namespace
