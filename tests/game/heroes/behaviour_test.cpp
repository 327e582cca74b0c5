#include "game/frame/sounds.hpp"
#include "game/heroes/def_animation.hpp"
#include "tests/game/heroes/hall.hpp"

namespace {

using behaviour = hall;

TEST(modes, have_all_their_clips) {
    engine::files::use(engine::files::folder::resources, paths::resources);
    EXPECT_THAT(def_animation::unknown_names(), testing::IsEmpty());
}

// Whatever he does: within a few seconds something about him moves.
TEST_F(behaviour, never_freezes) {
    visit([] {
        sounds::toggle_sound(false), sounds::stop();  // to decode them takes most of the time
        for (bool sits : {false, true}) {
            hero& hero = standing(1);
            hero.set_sitting(sits);
            for (const std::string& mode : def_animation::names()) {
                SCOPED_TRACE(mode);
                hero.set_animation_mode(mode, false, true);
                double still = 0, longest = 0;
                for (int i = 0; i < 100; ++i) {
                    const float size = hero.y_scale;
                    run(100);
                    const bool moves =
                        hero.is_playing(1) || hero.y_scale != size || hero.timers["next_animation"].running();
                    still = moves ? 0 : still + 100;
                    longest = std::max(longest, still);
                }
                EXPECT_LT(longest, 1500) << "stands still for so many ms";
            }
        }
    });
}

TEST_F(behaviour, a_reaction_leads_back) {
    visit([] {
        hero& hero = standing(1);
        hero.set_animation_mode("wardrobe_stool");
        hero.open_mouth(true);
        EXPECT_EQ(hero.animation_mode, "open_mouth");
        hero.start_chewing();
        run(5000);
        EXPECT_EQ(hero.animation_mode, "wardrobe_stool");

        int sequences = 0;
        hero.set_animation_mode("dance");
        hero.on_sequence_complete = [&] { ++sequences; };
        run(30000);
        EXPECT_EQ(sequences, 1);
        EXPECT_EQ(hero.animation_mode, "hall_default");
    });
}

TEST_F(behaviour, two_on_a_pair_of_chairs_chat) {
    visit([] {
        const auto talks = [](int number) {
            return character(number).behaviour.talks == hero_behaviour::chat::goes_on;
        };
        bool one = false, other = false;
        for (int i = 0; i < 400 && !(one && other); ++i) {
            run(100);
            one |= talks(1), other |= talks(5);
        }
        EXPECT_TRUE(one && other);
        character(1).start_hanging(true);
        EXPECT_FALSE(talks(5)) << "nobody talks alone";
    });
}

}  // namespace
