// The things of the biology room, as a child plays with them.
#include <gtest/gtest.h>

#include "game/frame/lib_database.hpp"
#include "game/items/biologyroom/projector_screen.hpp"
#include "game/items/common/poured_on.hpp"
#include "game/particles/load.hpp"
#include "game/rooms/room_decoration.hpp"
#include "tests/game/visiting.hpp"

using namespace biologyroom;

namespace {

// The tests choose a variant, enter the room and drive time by hand. What should last is checked
// again after a detour through the hall.
class biologyroom : public visiting {
protected:
    void visit() { enter("scene_biologyroom"); }
    void leave_and_return() {
        enter("scene_hall");
        visit();
    }
    // Only writes the choice to the database. The tests call it before entering the room, which
    // then shows that variant.
    void decor(const char* item, int variant) { lib_database::set_room_data("biologyroom", item, variant); }

    // One drop for every 80 ms begun: water(1000) gives 13 drops and takes 1040 ms, water(80)
    // gives exactly one. over() ends the pouring, so two calls are two separate waterings.
    void water(double ms) {
        for (; ms > 0; ms -= 80) thing("pot").owned<poured_on>()->drop({}), run(80);
        thing("pot").owned<poured_on>()->over();
    }
    // What can be picked now: the touchable room items inside the pot. Its other parts are passed
    // over, and so is fruit that cannot be touched yet. The list is made at the call and does not
    // follow later changes.
    static std::vector<room_item*> crop() {
        std::vector<room_item*> found;
        for (auto& [name, part] : thing("pot").items)
            if (auto* fruit = dynamic_cast<room_item*>(part.get()); fruit && fruit->touchable) found.push_back(fruit);
        return found;
    }
    // x is counted from where the fruit hangs, while the height is fixed at 250. The wait lets it
    // come to rest before the next step.
    void pick(room_item& fruit, float x) {
        const engine::point at = see(fruit);
        drag(at, {at.x + x, 250});
        run(1500);
    }
    // Empty entries are skipped. An item marked dont_save_me is not counted, even while it is
    // still in the room.
    static int picked(const std::string& kind) {
        return int(std::ranges::count_if(room().items_array, [&](auto& item) {
            return item.second && item.second->id == kind && !item.second->dont_save_me;
        }));
    }
};

TEST_F(biologyroom, every_plant_goes_on_where_it_was_left_until_its_harvest) {
    // The variant of the pot and the number of fruits that its plant must bear.
    const struct {
        int variant, fruits;
    } plants[] = {{1, 3}, {2, 2}, {3, 1}, {4, 4}};
    for (const auto& plant : plants) {
        decor("pot", plant.variant);
        visit();
        // 63 drops, or 5040 ms, are not enough alone. With the 4800 ms after the visit they make
        // 9840, so the plant ripens only if the first part was remembered.
        water(5000);
        EXPECT_EQ(crop().size(), 0) << plant.variant;
        // Looked at after 50 ms, while the pot is still swinging from the tap.
        tap(see(thing("pot"))), run(50);
        EXPECT_NE(thing("pot").rotate_group->rotation, 0) << "it answers before there is anything to pick";
        leave_and_return();
        water(4800);  // of nine seconds that it takes
        run(5000);
        // Three separate waterings, each with a pause, bring the grown plant to its fruits.
        for (int step = 0; step < 3; ++step) water(1000), run(1500);
        EXPECT_EQ(crop().size(), plant.fruits) << plant.variant;
        leave_and_return();
        EXPECT_EQ(crop().size(), plant.fruits) << plant.variant << " after another visit";
        // Leaves the room, so that the next variant is in place when it is entered again.
        enter("scene_hall");
    }
}

TEST_F(biologyroom, what_is_poured_reaches_the_pot_however_high_it_is_held_and_whoever_poured_before) {
    particles::load();
    visit();
    auto& growth = thing("pot").part<engine::sprite>("sprite_sheet");
    thing("cupboard_1").open(true, true);
    rooms::current()->wrapper()->scroll_to(0);
    // The two pourers take turns, so that each has to work after the other one has poured. An
    // aside of 55 puts the finger 55 beside the middle of the pot, and 0 puts it right over it.
    const struct {
        const char* pourer;
        float spout, y;                    // the finger: so that the spout is over the middle of the pot, or itself
    } turns[] = {{"watering_can", 55, 100}, {"fertilizer", 26, 60}, {"watering_can", 0, 20}, {"fertilizer", 0, 60}};
    for (const auto& [pourer, aside, y] : turns) {
        // Read anew for each turn, so that growth from the pourer before does not count for this
        // one.
        const int before = growth.frame();
        const engine::point at = thing(pourer).content_bounds().centre(), spout = thing("pot").to_content({aside, 0});
        finger(engine::touch_phase::began, at);
        for (int step = 0; step < 3; ++step) finger(engine::touch_phase::moved, {spout.x, y});
        run(2500);
        EXPECT_GT(growth.frame(), before) << pourer << " held at " << y;
        finger(engine::touch_phase::ended, {spout.x, y});
        run(2000);
    }
}

// Where the hand is held against the edge of the screen.
TEST_F(biologyroom, a_can_held_over_the_flower_at_the_end_of_the_room_waters_it) {
    particles::load();
    visit();
    thing("cupboard_1").open(true, true);
    const auto& leaves = thing("plant").part<engine::sprite>("plant");
    finger(engine::touch_phase::began, see(thing("watering_can")));
    room_wrapper& wrapper = *rooms::current()->wrapper();
    wrapper.scroll_to(wrapper.right_end());
    // Taken after the scrolling, since the place of the plant on the screen depends on it. The can
    // is already in the hand by then.
    const engine::point over{thing("plant").content_bounds().centre().x, 80};
    // The moves end two, one and no units short of the target, so that the last ones still differ
    // when the hand has arrived.
    for (float way : {2, 1, 0}) finger(engine::touch_phase::moved, {over.x - way, over.y});
    run(1500);
    EXPECT_TRUE(leaves.playing());
    EXPECT_EQ(leaves.sequence(), "water");
    finger(engine::touch_phase::ended, over);
}

// The desk is so far in front that nothing can land before it.
TEST_F(biologyroom, what_is_let_go_over_the_terrarium_stays_in_reach) {
    visit();
    rooms::current()->wrapper()->scroll_to(-160);
    room_item& toy = add("magnifier_glass", 700, 60);
    const engine::box glass = thing("terrarium").content_bounds();
    // Three columns at a tenth, half and nine tenths of the width; for a glass 200 wide they lie
    // 20, 100 and 180 from its left side. The rows begin 30 above it and go down by 12.
    for (float part : {0.1f, 0.5f, 0.9f}) {
        for (float y = glass.y_min - 30; y < glass.y_max; y += 12) {
            const float x = glass.x_min + part * glass.width();
            // Each drag starts where the toy came to rest after the one before, so it has to stay
            // within reach for the loop to go on.
            drag(toy.content_bounds().centre(), {x, y}, 200);
            run(1500);
            const engine::point rests = toy.content_bounds().centre();
            EXPECT_LT(std::abs(rests.x - x), 140) << x << ", " << y;
            EXPECT_TRUE(engine::screen::play_area().contains(rests)) << x << ", " << y;
        }
    }
}

TEST_F(biologyroom, who_tries_another_plant_finds_the_first_one_as_it_was) {
    decor("pot", 1);
    // A grown plant of three beans from which one has been picked: only 0 and 2 are left. Two must
    // come back after the decorating; three would mean that the pot had forgotten it.
    remember("biologyroom", R"({"items": {"pot": {"params": {"bean":
             {"frame": 32, "grown": true, "step": 3, "fruits": [0, 2]}}}}})");
    visit();
    ASSERT_EQ(crop().size(), 2);
    decorate(true);
    // Away to the other plant and back to the first. Even the right plant offers nothing to pick
    // while the room is decorated.
    for (int variant : {2, 1}) {
        ASSERT_TRUE(replace_item(room(), "pot", variant));
        run(100);
        EXPECT_EQ(crop().size(), 0) << "nothing is picked meanwhile";
    }
    decorate(false);
    EXPECT_EQ(crop().size(), 2);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(biologyroom, the_bare_plant_withers_and_a_fifth_bean_turns_the_first_to_dust) {
    decor("pot", 1);
    visit();
    for (int harvest = 1; harvest <= 2; ++harvest) {
        // 119 drops, or 9520 ms, let the plant grow up without a break; the three short waterings
        // then bring the beans.
        water(9500);
        run(1500);
        for (int step = 0; step < 3; ++step) water(1000), run(1500);
        ASSERT_EQ(crop().size(), 3);
        // crop() is asked again for each bean, since a picked one is no longer in it. The
        // distances of 40, 80 and 120 keep the beans apart.
        for (int n = 0; n < 3; ++n) pick(*crop().front(), 40.0f * float(n + 1));
        // Three after the first harvest. The second would make six, but no more than four may lie
        // there.
        EXPECT_EQ(picked("bean"), std::min(3 * harvest, 4));
        // The tap on the bare plant and the four seconds make room for a new one; without them the
        // second round would not start from the beginning.
        tap(see(thing("pot").part("pot")));
        run(4000);
    }
    leave_and_return();
    EXPECT_EQ(picked("bean"), 4);
    EXPECT_EQ(crop().size(), 0);
}

TEST_F(biologyroom, a_cob_that_is_pulled_off_while_it_grows_is_as_large_as_the_other) {
    enter("scene_hall");
    decor("pot", 2);
    visit();
    // One drop at a time, to stop at the first moment when the cobs can be touched. The limit of
    // 200 drops ends the loop if they do not come.
    for (int drops = 0; drops < 200 && crop().empty(); ++drops) water(80);
    ASSERT_EQ(crop().size(), 2);
    // Both are taken before the first is picked, because crop() would not list that one
    // afterwards.
    room_item &early = *crop().front(), &late = *crop().back();
    pick(early, 40);
    pick(late, 80);
    EXPECT_NEAR(early.content_bounds().width(), late.content_bounds().width(), 0.5);
    EXPECT_EQ(early.alpha, 1);
}

TEST_F(biologyroom, a_stroke_upwards_switches_the_projector_once) {
    visit();
    room_item& projector = thing("projector");
    const engine::point at = see(projector.part("projector_off"));
    finger(engine::touch_phase::began, at);
    // Ten moves, the first on the spot and the last 36 above it. The finger is then lifted at its
    // starting point, and that must not switch a second time; only the tap afterwards does.
    for (float up = 0; up < 40; up += 4) finger(engine::touch_phase::moved, {at.x, at.y - up});
    EXPECT_FALSE(projector.is_on) << "while the finger is still there";
    finger(engine::touch_phase::ended, at);
    EXPECT_FALSE(projector.is_on);
    tap(at);
    EXPECT_TRUE(projector.is_on);
}

TEST_F(biologyroom, animals_leave_through_the_window_and_are_home_at_once_when_the_room_is_decorated) {
    const struct {
        int variant;
        const char *animal, *young;
    } lives[] = {{1, "butterfly", "butterfly_eggs"}, {2, "frog_jump_no_moving", "frogspawn"}};
    for (const auto& life : lives) {
        decor("terrarium", life.variant);
        // Each animal makes the journey twice: once it flies or jumps home in its own time, once
        // the decorating cuts it short.
        for (bool interrupted : {false, true}) {
            visit();
            auto& tank = thing("terrarium");
            auto& animal = tank.part(life.animal);
            for (int stage = 2; stage <= 5; ++stage) tap(see(tank.part("tank_back"))), run(2500);
            // Waits in steps of 100 ms until the animal has left the tank, but for 15 seconds at
            // most. The next line then tells whether it left or the time ran out.
            for (int ms = 0; ms < 15'000 && animal.is_inside(tank); ms += 100) run(100);
            ASSERT_TRUE(animal.is_inside(thing("window"))) << life.animal;
            // No time passes between the two calls, so the animal has to be put back by the change
            // itself and not by a movement.
            if (interrupted) decorate(true), decorate(false);
            else run(3000);
            EXPECT_TRUE(animal.is_inside(tank)) << life.animal;
            EXPECT_EQ(animal.alpha, 0);
            // The young stage is visible again and the animal is not: the round has started anew.
            EXPECT_EQ(tank.part(life.young).alpha, 1);
            // A copy of the value, since the tap changes the window itself.
            const bool opened = *thing("window").is_opened;
            tap({see(thing("window").part("frame")).x - 58, see(thing("window").part("frame")).y});
            EXPECT_NE(thing("window").is_opened, opened) << "it can be touched again";
            enter("scene_hall");
        }
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(biologyroom, each_lesson_goes_round_and_takes_its_picture_along) {
    decor("projector_screen", 1);
    visit();
    // A reference to the living list, so that its size after a replacement can be compared with
    // the number taken here. A picture left over from the old screen would make it larger.
    const auto& front = room().layer("front1")->children();
    const std::size_t pictures = front.size();
    for (int variant : {2, 3, 1}) {
        decorate(true);
        ASSERT_TRUE(replace_item(room(), "projector_screen", variant));
        run(100);
        decorate(false);
        EXPECT_EQ(front.size(), pictures) << "on heroes there is one picture";
        EXPECT_TRUE(front.back()->visible);
        // Looked up after the replacement, because the new screen brings its own lesson.
        lesson& shown = *lesson::in(room());
        for (int stage = 1; stage <= 5; ++stage) shown.next_stage(), run(4500);
        shown.next_stage();
        // Comes right after the sixth step, with no time between, so the sound that this step may
        // have begun has to be stopped too.
        shown.light(false);                // at once
        run(1000);
        EXPECT_FALSE(engine::audio::playing(thing("projector_screen").sound_channel)) << variant;
        shown.light(true);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(biologyroom, an_eaten_apple_is_followed_by_the_next_one) {
    visit();
    room_item &ball = add("magnifier_glass", 0, 0), &shelf = thing("fridge_shelf_1");
    thing("fridge").open(true, true);
    ball.x = shelf.to_content({}).x, ball.y = 0;
    ASSERT_TRUE(shelf.insert_item(ball, insert_request{.no_anim = true}));
    // A copy, so that it can still be called after the apple that held it has been destroyed.
    const auto on_eat = thing("food_apple").on_eat;
    room().destroy_and_remove_item(thing("food_apple"));
    on_eat(thing("incubator_1"));
    run(600);
    EXPECT_EQ(thing("food_apple").parent_idx, "fridge_shelf_1");
    EXPECT_EQ(thing("food_apple").x_scale, 1);
    // The last child is drawn in front, so the new apple must come after the ball.
    EXPECT_EQ(shelf.layer("inside")->children().back().get(), &thing("food_apple")) << "in front of what was put there";
}

TEST_F(biologyroom, window_and_screen_are_found_as_they_were_left) {
    visit();
    room_item& window = thing("window");
    const engine::point blind = see(window.part("frame"));
    drag({blind.x, blind.y - 28}, blind);
    run(1500);
    // Where the blind was left after being pulled down by 28. It is compared again after the
    // visit, as are the window and the screen.
    const float hangs = window.part("shader").y;
    EXPECT_GT(hangs, -15);
    tap({see(window.part("frame")).x - 58, blind.y});
    run(1000);
    // An empty is_opened would not equal false, so this also tells that the window has a state.
    EXPECT_EQ(window.is_opened, false);

    const engine::display_object& bar = thing("projector_background").part("projection_screen_bottom");
    const engine::point grip = see(bar);
    // Pushes the lower bar up by 50, and the height it ends at is the one that must be found
    // again.
    drag(grip, {grip.x, grip.y - 50});
    const float rolled = bar.y;
    EXPECT_LT(rolled, 40);

    leave_and_return();
    EXPECT_EQ(thing("window").part("shader").y, hangs);
    EXPECT_EQ(thing("window").is_opened, false);
    EXPECT_EQ(thing("projector_background").part("projection_screen_bottom").y, rolled);
}

TEST_F(biologyroom, photos_lie_beside_each_other) {
    for (const float x : {30.0f, 1300.0f, 1840.0f}) {      // between its walls, and near them
        visit_with_hero("biologyroom", {x, 110});
        room_item& hero = thing("character_1");
        // The camera is first laid on the side with more room: to the right of the hero at 30 and
        // 1300, to the left at 1840.
        const float aside = x < 1500 ? 120 : -120;
        std::vector<float> places;
        for (int photo = 0; photo < 3; ++photo) {
            see(hero);
            const engine::point chest = hero.to_content({0, -25});
            drag(thing("camera").content_bounds().centre(), {chest.x + aside, chest.y});  // it may lie at his hand already
            run(1500);
            drag(thing("camera").content_bounds().centre(), chest);
            run(7000);
            const engine::json taken = room().state.value("photos_in_room");
            // Each photo adds one entry to the state of the room, and the last one names the photo
            // just taken.
            ASSERT_EQ(taken.size(), photo + 1);
            places.push_back(thing(taken.back()["idx"].get<std::string>()).x);
        }
        // The photos may fall on either side of each other. Sorted, 300, 330 and 270 become 270,
        // 300 and 330, and two gaps are enough to compare them all.
        std::ranges::sort(places);
        EXPECT_GT(places[1] - places[0], 20) << x;
        EXPECT_GT(places[2] - places[1], 20) << x;
    }
}

}  // namespace
