#include "game/frame/lib_database.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/rooms/lib_items.hpp"
#include "game/ui/lib_ui.hpp"
#include "tests/game/heroes/hall.hpp"

namespace {

using looks = hall;

TEST_F(looks, clothes_come_back_from_under_the_hazmat_suit) {
    visit([] {
        hero& hero = standing(1);
        struct suit { int dress, glasses; };
        for (suit suit : {suit{22, 0}, {23, 14}, {24, 14}}) {
            SCOPED_TRACE(suit.dress);
            hero.set_dress(2), hero.set_hat(3), hero.set_glasses(5);
            hero.set_dress(suit.dress), hero.set_glasses(suit.glasses), hero.set_hat(0);
            EXPECT_TRUE(hero.has_hazard_dress);
            hero.set_dress(24), hero.set_glasses(14), hero.set_hat(0);  // another suit over it
            hero.remove_hazmat_suit(true);
            EXPECT_EQ(hero.current_dress, 2);
            EXPECT_EQ(hero.current_hat, 3);
            EXPECT_EQ(hero.current_glasses, 5);
            EXPECT_EQ(hero.record()->current_hat, 3);
        }
    });
}

TEST_F(looks, a_piece_that_is_only_tried_on_stays_out_of_the_roster) {
    visit([] {
        hero& hero = standing(1);
        hero.set_dress(2), hero.set_hat(3);
        hero.set_dress(36, {.dont_save = true});               // leaves no room for a hat
        EXPECT_EQ(hero.current_hat, 0);
        hero.set_dress(2, {.dont_save = true});
        EXPECT_EQ(hero.current_hat, 3);
        EXPECT_EQ(hero.record()->current_dress, 2);
        EXPECT_EQ(hero.record()->current_hat, 3);
    });
}

constexpr auto potions = {"hickup", "smile", "fart",    "ice",    "itching", "dance", "sneeze", "color", "baby",
                          "love",   "old",   "hipnose", "zombie", "fire",    "glow",  "turtle", "fish",  "invisible"};

TEST_F(looks, every_potion_lasts_five_minutes) {
    visit([] {
        tavrin_settings.disable_crude_humor = false;
        hero& hero = standing(1);
        hero.set_dress(2), hero.set_hat(3);
        for (const std::string name : potions) {
            SCOPED_TRACE(name);
            hero.set_potion("potion_" + name);
            run(10000);
            EXPECT_EQ(hero.potion_mode, "potion_" + name);
            EXPECT_EQ(hero.record()->potion_effect, "potion_" + name);
            EXPECT_NEAR(hero.timers["end_potion"].remaining(), 290000, 100);
            hero.timers["end_potion"].set_remaining(100);
            run(4000);
            EXPECT_EQ(hero.potion_mode, "");
            EXPECT_EQ(hero.record()->potion_effect, "");
            EXPECT_TRUE(hero.animation_mode == "hall_default") << hero.animation_mode;
            EXPECT_EQ(hero.current_dress, 2);
            EXPECT_EQ(hero.current_hat, 3);
            EXPECT_EQ(hero.skeleton->x_scale, -1);
            EXPECT_TRUE(hero.skeleton->hue_list.empty());
        }
    });
}

// His pictures by their slots, as he stands; a dyed one has a "+".
std::map<std::string, std::string> seen(hero& hero) {
    std::map<std::string, std::string> pictures;
    auto& figure = *hero.skeleton;
    figure.setToSetupPose();
    for (std::size_t slot = 0; slot < figure.slots.size(); ++slot)
        if (const auto& shown = figure.slots[slot].attachment; shown && shown->drawn())
            pictures[figure.data->slots[slot].name] = shown->name + (figure.hue_list.contains(shown->name) ? "+" : "");
    return pictures;
}

TEST_F(looks, it_doesnt_count_whether_potion_or_clothes_came_first) {
    visit([] {
        hero& hero = standing(1);
        for (const std::string potion : {"color", "old", "hipnose", "zombie", "glow", "turtle", "fish", "invisible"})
            for (int dress : {3, 6, 36}) {
                SCOPED_TRACE(potion + " " + std::to_string(dress));
                hero.set_dress(dress), hero.set_potion("potion_" + potion);
                const auto first = seen(hero);
                hero.set_potion(), hero.set_dress(2);
                hero.set_potion("potion_" + potion), hero.set_dress(dress);
                EXPECT_EQ(seen(hero), first);
                hero.set_potion();
            }
    });
}

TEST_F(looks, potions_change_him_and_not_his_clothes) {
    visit([] {
        hero& hero = standing(1);
        hero.set_dress(36), hero.set_potion("potion_color");  // a suit with a tail of its own
        EXPECT_EQ(seen(hero)["head"], "zenko/head+");
        EXPECT_EQ(seen(hero)["tail"], "suit_cat/tail");
        EXPECT_FALSE(hero.skeleton->hue_list.contains("faces/sign_idea"));
        hero.set_dress(22);                                    // its hood has ears like his
        EXPECT_EQ(seen(hero)["tail"], "zenko/tail+");
        EXPECT_FALSE(seen(hero)["ear_left"].ends_with("+"));

        hero.set_dress(6), hero.set_potion("potion_glow");
        EXPECT_FALSE(seen(hero).contains("ear_left")) << "through his helmet";
        hero.set_exposure(0.3f), hero.set_exposure(0);         // a hat was held over him
        hero.update(0);
        EXPECT_EQ(hero.skeleton->global_exposure, 0.3f);
        hero.set_potion();
        EXPECT_EQ(hero.skeleton->global_exposure, 0);

        hero.set_potion("potion_old");
        hero.set_dress(23), hero.set_glasses(14);
        EXPECT_EQ(seen(hero)["nose_dress"], "old_age/nose") << "his beard";
        hero.set_potion("potion_zombie");
        hero.set_dress(23);
        EXPECT_EQ(seen(hero)["hood"], "dress_rags/hood") << "his bandage";
        hero.remove_hazmat_suit(false);
        EXPECT_TRUE(hero.temporary_undressed);
    });
}

TEST_F(looks, a_potion_goes_along_into_the_next_room) {
    visit([] {
        standing(1).set_potion("potion_ice");
        character(5).set_potion("potion_baby");
        run(10000);
        lib_items::char_to_next_room = 1;                      // as through a door
        lib_ui::gotoScene_with_loading("scene_wardrobe"), run(5000);
        EXPECT_EQ(character(1).potion_mode, "potion_ice");
        EXPECT_EQ(character(1).animation_mode, "potion_ice_freeze");
        lib_ui::gotoScene_with_loading("scene_hall"), run(5000);
        EXPECT_EQ(character(5).potion_size, 0.5f);
        EXPECT_LT(character(5).timers["end_potion"].remaining(), 285000);
    });
    launch([] {
        run(3000);
        EXPECT_EQ(character(5).potion_mode, "") << "the game has been closed";
    });
}

TEST_F(looks, a_killed_game_knows_who_wears_what_and_is_where) {
    launch([] {
        run(9000);
        for (auto [kind, id] : {std::pair("hats", 3), {"glasses", 5}}) lib_database::save_owned_item("clothes", kind, id);
        standing(1).set_hat(3);
        lib_items::char_to_next_room = 1;
        lib_ui::gotoScene_with_loading("scene_wardrobe"), run(5000);
        character(1).set_glasses(5), run(engine::step_ms);
        engine::files::finish_writing();                       // which takes a moment, without anybody asking
    }, true);
    launch([] {
        run(3000);
        lib_ui::gotoScene_with_loading("scene_wardrobe"), run(5000);
        ASSERT_TRUE(room().heroes.find(1));
        EXPECT_EQ(character(1).current_hat, 3);
        EXPECT_EQ(character(1).current_glasses, 5);
    });
}

TEST_F(looks, ice_freezes_and_breaks) {
    visit([] {
        hero& hero = standing(1);
        hero.set_potion("potion_ice");
        run(8000);
        EXPECT_EQ(hero.animation_mode, "potion_ice_freeze");
        hero.open_mouth(true);
        EXPECT_FALSE(hero.mouth_open);
        hero.set_potion("potion_clean");
        EXPECT_EQ(hero.animation_mode, "potion_ice_end");
        run(8000);
        EXPECT_EQ(hero.animation_mode, "hall_default");
    });
}

}  // namespace
