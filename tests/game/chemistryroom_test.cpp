// The things of the chemistry lab, as a child plays with them.
#include <gtest/gtest.h>

#include "game/rooms/hero_item.hpp"
#include "visiting.hpp"

namespace {

class chemistryroom : public visiting {
protected:
    // Hands the item a finished touch directly, without a finger on the screen, so nothing that
    // lies above it can catch the tap.
    void tap(std::string_view name, std::string_view part = {}) {
        item_event event;
        event.phase = engine::touch_phase::ended;
        event.part = thing(name).item(part);
        thing(name).on_touch(event);
    }
    static float beam() { return thing("scale").part("balance_scale_tilt").rotation; }
    static void weigh(std::string_view weight, std::string_view pan) {
        EXPECT_TRUE(thing(pan).insert_item(thing(weight), insert_request{.no_anim = true}));
        // The insertion is made by code, so the weight is saved by hand for come_back() to find it
        // in the pan.
        thing(weight).save();
    }
};

TEST_F(chemistryroom, scales_lower_the_heavier_pan_and_find_it_so_again) {
    enter("scene_chemistryroom");
    weigh("weight_1", "balance_scale_left");
    run(1500);
    // A negative turn lowers the left pan. One against three then tips the beam to 20, with the
    // right pan at -80 and the left one higher, at -120.
    EXPECT_FLOAT_EQ(beam(), -20);
    weigh("weight_3", "balance_scale_right");
    run(1500);
    EXPECT_FLOAT_EQ(beam(), 20);
    EXPECT_FLOAT_EQ(thing("balance_scale_right").y, -80);

    come_back();
    EXPECT_FLOAT_EQ(beam(), 20);
    EXPECT_FLOAT_EQ(thing("balance_scale_left").y, -120);
    weigh("weight_2", "balance_scale_left");
    run(1500);
    EXPECT_FLOAT_EQ(beam(), 0) << "one and two are three";
}

TEST_F(chemistryroom, finds_water_lamp_and_colour_as_they_were_left) {
    enter("scene_chemistryroom");
    auto colour = [] { return thing("objects_on_red_table_mini").part<engine::sprite>("sprite_sheet").tint; };
    auto warmth = [] { return thing("experimental_tank").part("thermometer_pointer").rotation; };
    // The pointer goes round in four taps, 75, 0, -75, 0, so the fifth is at 75 again. That is the
    // state the visits below must find, and the tap after them must go on to 0.
    for (float expected : {75, 0, -75, 0, 75}) {
        tap("experimental_tank");
        run(300);
        EXPECT_EQ(warmth(), expected);
    }
    tap("sink"), tap("potato");
    for (int change = 0; change < 5; ++change) tap("objects_on_red_table_mini"), run(4000);
    const engine::colour poured = colour();

    // The second visit shows that what was restored is also kept when the room is left again.
    for (int visit = 1; visit <= 2; ++visit) {
        come_back();
        EXPECT_EQ(warmth(), 75) << visit;
        EXPECT_TRUE(thing("sink").is_on && thing("potato").is_on) << visit;
        EXPECT_EQ(colour(), poured) << "also when the order was drawn anew";
    }
    tap("experimental_tank");
    run(300);
    EXPECT_EQ(warmth(), 0);
}

TEST_F(chemistryroom, a_hero_over_the_basin_washes_his_hands) {
    visit_with_hero("chemistryroom", {300, 120});
    room_item& hero = thing("character_1");
    hero.x = 130, hero.y = 60;
    ASSERT_TRUE(thing("left_container").insert_item(hero, insert_request{.no_anim = true}));
    hero.save();
    run(100);
    EXPECT_EQ(hero.as_hero()->character.animation_mode, "wash_hands");
    run(8000);
    EXPECT_EQ(hero.as_hero()->character.animation_mode, "wash_hands");
    come_back();
    run(1000);
    EXPECT_EQ(thing("character_1").as_hero()->character.animation_mode, "wash_hands");
}

TEST_F(chemistryroom, suits_go_over_the_clothes_and_off_again) {
    visit_with_hero("chemistryroom", {300, 120});
    hero_character& hero = thing("character_1").as_hero()->character;
    // These are the clothes that must come back when a suit is taken off: dress 3 and glasses 2.
    hero.set_dress(3), hero.set_hat(0), hero.set_glasses(2);
    ASSERT_TRUE(thing("changing_tube").insert_item(thing("character_1"), insert_request{.no_anim = true}));
    struct {
        const char* button;
        // Rows build on each other. Another button changes suits directly, 24 to 23 to 22, while
        // the button of the suit that is worn takes it off, 22 to 3.
        int dress, glasses;
    } const presses[] = {{"tube_button1", 24, 14}, {"tube_button2", 23, 14}, {"tube_button3", 22, 0},
                         {"tube_button3", 3, 2},   {"tube_button2", 23, 14}, {"tube_button2", 3, 2}};
    for (auto [button, dress, glasses] : presses) {
        tap("changing_tube", button);
        // If this tap counted, the first row would take suit 24 off again and end at dress 3.
        tap("changing_tube", "tube_button1");  // one change at a time
        run(400);
        EXPECT_EQ(hero.current_dress, dress) << button;
        EXPECT_EQ(hero.current_glasses, glasses) << button;
        EXPECT_EQ(thing("changing_tube").part(std::string(button) + "_shine").visible, dress > 20);
    }
}

TEST_F(chemistryroom, pays_once_for_the_potions_made) {
    double paid = 0;
    engine::events::listen(*this, "coins_progress",
                           [&](const engine::event& e) { paid += e.fields["progress"].get<double>(); });
    // The variable is set before the room is entered, and the sum covers both visits: a second
    // payment would make it 0.2.
    engine::scenes::set_variable("new_potion_cooking", 0.1);
    enter("scene_chemistryroom");
    come_back();
    EXPECT_DOUBLE_EQ(paid, 0.1);
}

}  // namespace
