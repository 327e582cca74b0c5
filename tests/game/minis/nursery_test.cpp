// The pets of the biology room, as a child looks after them.
#include "engine/stage.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/minis/nursery/care.hpp"
#include "game/minis/nursery/incubator.hpp"
#include "game/minis/play_time_log.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/rooms/rebuilt_item.hpp"
#include "tests/game/visiting.hpp"

using namespace nursery;

namespace {

// Looks after the pets with touches and simulated time, then checks their data, their animations
// and where the things lie. Most tests call visit, which stores hatched pets before the room is
// entered, so that the room finds them in its nests. Numbers of nests, pets and heads start at 1
// and mean the same place throughout. A test then moves the finger with give, rub or single
// touches and lets time pass with run. After a change of scene or a rebuilt nest, pets and things
// are looked up again by number or name.
class nursery : public visiting {
protected:
    // The game has started before anything is saved, and without the hall's intro, which takes all touches.
    nursery() {
        remember("hall", R"({"items": {}})");
        enter("scene_hall");
    }

    // Three that have hatched, and what each wishes for.
    void visit(std::initializer_list<const char*> wishes) {
        int place = 0;
        for (const char* wish : wishes) {
            minis_data pet;
            // Counted up first, so the first wish goes to mini 1 in nest 1, the second to mini 2
            // in nest 2. An empty wish still makes a pet, one that wishes for nothing.
            pet.mini_id = ++place;
            pet.egg_hatched = true, pet.first_time = false;
            pet.current_wish = wish;
            // The std::string makes this compare letters; two plain char pointers would compare
            // addresses.
            if (wish == std::string("medical")) pet.medical_wish_type = {"thermometer", "", ""};
            hatching_places::store(place, pet);
        }
        enter("scene_biologyroom");
        run(500);
    }
    incubator& place(int number) { return *thing("incubator_" + std::to_string(number)).owned<incubator>(); }
    mini& pet(int number) { return *place(number).pet(); }

    engine::point head(int number) { return pet(number).place_of("mouth"); }
    // Carries it there, with both in sight.
    void give(const std::string& name, int number) {
        room_wrapper& wrapper = room().wrapper_ref;
        const float middle = (thing(name).content_bounds().centre().x + head(number).x) / 2;
        // Puts the point half-way between thing and head in the middle of the screen. With the
        // thing at 900 and the head at 500, both end up 200 from the middle, one on each side.
        wrapper.scroll_to(wrapper.back().x + engine::content_width / 2 - middle);
        // Read only after the scroll, which has moved the thing on the screen; the head is asked
        // for again below for the same reason.
        const engine::box seen = thing(name).content_bounds();  // others may lie before its lower half
        drag({seen.centre().x, seen.y_min + 10}, head(number), 400);
    }
    // Rubs there for so many steps, with the finger down all the time.
    void rub(engine::point at, int steps, const std::function<bool()>& until = [] { return false; }) {
        // Moves 8 to the right, then 8 to the left, and so on, as a finger that stays on one point
        // would not rub. The condition is asked before each move, so there may be none at all.
        // Beginning and ending the touch is left to the caller.
        for (int i = 0; i < steps && !until(); ++i)
            finger(engine::touch_phase::moved, {at.x + float(i % 2 ? -8 : 8), at.y});
    }
    static engine::point cream() {
        const engine::box pot = thing("shelf_small_2").content_bounds();
        // Three tenths of the way up the pot: one that reaches from 100 to 200 is touched at 130.
        return {pot.centre().x, std::lerp(pot.y_min, pot.y_max, 0.3f)};
    }
    bool lies_there(const std::string& name) {
        // All four must hold. A toy in a closed box, for one, is shown but heeds no finger, so it
        // doesn't count as lying there.
        const room_item& item = thing(name);
        return item.visible && item.heeds_fingers() && item.shown() && !item.is_focus;
    }
    void decorate(bool on) {
        room_wrapper& wrapper = room().wrapper_ref;
        wrapper.decoration.edit(on);
    }
};

TEST_F(nursery, an_egg_becomes_a_pet_that_grows_up) {
    enter("scene_biologyroom");
    EXPECT_FALSE(place(1).pet());
    // After this minute the first egg only needs a tap. At 50 seconds the same tap would open a
    // popup, as a later test shows.
    run(61000);
    tap(thing("incubator_1").item("egg")->content_bounds().centre());
    run(500);
    ASSERT_TRUE(place(1).pet());
    EXPECT_FALSE(place(2).pet()) << "its egg takes longer";

    std::string last;
    for (int wish = 0; wish < 4; ++wish) {
        // Waits second by second, for 300 at most, and stops as soon as there is a wish, so the
        // time between wishes may vary.
        for (int i = 0; i < 300 && place(1).data->current_wish.empty(); ++i) run(1000);
        const std::string now = place(1).data->current_wish;
        EXPECT_NE(now, last) << "twice in a row";
        last = now;
        // Asked before the wish comes true, so the four rounds see 0, 1, 2 and 3; the fourth wish
        // fulfilled makes the pet ready to go.
        EXPECT_EQ(place(1).wishes.counted(), wish);
        place(1).wishes.come_true();
    }
    EXPECT_EQ(place(1).data->current_wish, "ready_to_go_in_world");
    run(4000);
    tap(head(1));
    // The pet is counted in the database between 2.1 and 2.3 seconds after the tap, not at the tap
    // itself; by then its nest is free again.
    run(2100);
    EXPECT_EQ(lib_database::get_minis_qty(def_minis::minis_sequence()[0]), 0);
    run(200);
    EXPECT_EQ(lib_database::get_minis_qty(def_minis::minis_sequence()[0]), 1);
    EXPECT_EQ(hatching_places::free_place(), 1);
    run(3000);                             // until it has arrived
}

TEST_F(nursery, a_tap_on_a_cloud_counts_for_its_nest) {
    const auto cloud = [&](const char* name) { return see(*thing("incubator_1").item(name)); };
    enter("scene_biologyroom");
    run(61000);
    tap(cloud("cloud"));
    run(500);
    ASSERT_TRUE(place(1).pet());

    // Finishes all wishes at once, so that the next tap on the nest's progress has to send the pet
    // off.
    place(1).wishes.finish();
    run(4000);
    tap(cloud("progress"));
    run(200);
    EXPECT_TRUE(pet(1).animation().starts_with("jump")) << pet(1).animation();
    run(5000);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(nursery, nobody_pays_for_an_egg_that_is_ripe) {
    lib_popups::load();
    lib_popups::init(engine::stage(), engine::screen::play_area().centre());
    enter("scene_biologyroom");
    run(50000);
    tap(thing("incubator_1").item("egg")->content_bounds().centre());
    run(500);
    ASSERT_TRUE(lib_popups::open_popup());
    // With the 50 seconds before and the half second between, the egg is now past its minute, and
    // the popup must have closed without a touch.
    run(12000);
    EXPECT_FALSE(lib_popups::open_popup());
}

TEST_F(nursery, a_pet_jumps_onto_the_map_whenever_it_is_sent_off) {
    // Different waits let the tap come at different moments of what the pet does on its own; none
    // of them may keep it from jumping.
    for (const double after : {3500, 14600, 60000}) {
        visit({"beauty"});
        // With one of each of the other three counted, the beauty wish that comes true next is the
        // last one the pet needs.
        place(1).data->toy = place(1).data->medical = 1, place(1).data->food = 1;
        place(1).wishes.come_true();
        run(after);
        tap(head(1));
        // Looks every tenth of a second until the pet has left its nest or the scene has changed,
        // so another animation cutting into the jump would be noticed.
        while (place(1).pet() && engine::scenes::current() == "scene_biologyroom") {
            EXPECT_TRUE(pet(1).animation().starts_with("jump")) << pet(1).animation() << " after " << after;
            run(100);
        }
        run(3000);
        EXPECT_EQ(engine::scenes::current(), "scene_minis");
    }
    visit({"medical"});
    care::leave_alone(pet(1));             // after the brush
    EXPECT_EQ(pet(1).animation(), "sick_hot_idle");

    visit({"beauty"});                     // with its mouth full
    place(1).data->toy = place(1).data->medical = place(1).data->food = place(1).data->beauty = 2;
    place(1).say_goodbye();
    // Food that reaches the pet after its goodbye must not replace the jump with eating.
    pet(1).start_chewing(thing("food_apple"));
    EXPECT_TRUE(pet(1).animation().starts_with("jump"));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(nursery, what_a_finger_ends_goes_on_in_peace) {
    visit({"medical", "beauty", ""});
    mini &creamy = pet(1), &foamy = pet(2), &tired = pet(3);
    creamy.needed_medical = "measles";
    // So thin a layer is soon rubbed away, which brings the moment when the cream or foam is used
    // up while the finger is still down.
    creamy.wear("measles"), creamy.wear("cream", 0.02f);
    foamy.wear("shampoo", 0.02f);
    // Only the medical wish is left for the first pet, so the cream rubbed in completes its wishes
    // under the finger.
    place(1).data->food = place(1).data->toy = 2, place(1).data->beauty = 1;
    for (const int number : {1, 2, 3}) {
        const engine::point face = see(pet(number));
        finger(engine::touch_phase::began, face);
        // For the first two pets the rubbing goes on until the touch has lost its focus, for the
        // third until it sleeps; 3000 moves are the limit if neither happens.
        rub(face, 3000, [&] { return number != 3 ? !engine::touch::focus() : tired.is_sleeping(); });
        // The finger stays down and moves a little more. These moves must not wake the sleeper,
        // count a second wash or send the first pet off.
        rub(face, 5);
        finger(engine::touch_phase::ended, face);
        EXPECT_EQ(engine::touch::focus(), nullptr);
        if (number == 2) {
            EXPECT_EQ(foamy.animation(), "shampoo_exit");
        }
    }
    EXPECT_TRUE(tired.is_sleeping());
    EXPECT_EQ(place(2).data->beauty, 1);
    EXPECT_TRUE(place(1).wishes.all_came_true());
    tap({240, 300});
    run(3000);
    EXPECT_TRUE(place(1).data) << "only a tap on the pet sends it off";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(nursery, things_help_and_come_back) {
    visit({"medical", "food", "toy"});
    room_item& near = thing("toy7");
    room().drag.take_out(near, false);
    const engine::point beside = room().to_local(head(3));
    // The toy is laid 30 beside and 30 above the head, near enough to be within the pet's reach.
    // Its x and y belong to the room, so the head's point is turned into room measures first.
    near.x = beside.x + 30, near.y = beside.y + 30;
    tap(near.content_bounds().centre());
    run(500);
    EXPECT_EQ(place(3).data->toy, 0) << "it takes what is only touched";
    give("baby_bottle", 2);
    EXPECT_EQ(place(2).data->food, 1) << "counted at once";
    give("toy7", 3);
    EXPECT_EQ(place(3).data->toy, 1);
    give("thermometer", 1);
    // The thermometer is only the first step of this treatment: the count stays 0 while the pet
    // holds it and goes to 1 with the cold pad.
    EXPECT_EQ(place(1).data->medical, 0);
    run(8000);
    EXPECT_TRUE(pet(1).paws.hold("thermometer")) << "until the cold pad comes";
    give("cold_pad", 1);
    EXPECT_EQ(place(1).data->medical, 1);
    // Long enough for all four to be used and put down; each must then be free to be picked up
    // again.
    run(30000);
    for (auto name : {"baby_bottle", "toy7", "thermometer", "cold_pad"}) EXPECT_TRUE(lies_there(name)) << name;
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(nursery, every_pet_has_the_thermometer_in_its_mouth) {
    visit({"medical"});
    for (const mini_def& each : def_minis::list()) {
        // One pet wears the skin of each mini in turn while the same clip plays, so a mouth that
        // sits elsewhere on one skin is found and named.
        pet(1).set_new_skin(each.mini_id);
        pet(1).set_animation("thermo_using");
        run(1000);
        const engine::point mouth = pet(1).layer("mouth")->to_content({});
        EXPECT_LT(distance(pet(1).place_of("toy2"), mouth), 1.5f) << each.name;
    }
}

TEST_F(nursery, what_a_pet_holds_is_never_lost) {
    visit({"medical", "toy", "toy"});
    auto all_hold = [this] {
        give("thermometer", 1), give("toy7", 2), give("toy11", 3);
        run(1500);
        // ASSERT_TRUE leaves only this lambda when it fails, so the test itself still goes on to
        // the next stage.
        ASSERT_TRUE(pet(1).paws.hold("thermometer") && pet(2).paws.hold("toy7") && pet(3).paws.hold("toy11"));
    };
    auto all_are_there = [this](const char* after) {
        run(1000);
        for (auto name : {"toy7", "toy11", "thermometer"}) EXPECT_TRUE(lies_there(name)) << name << after;
    };
    all_hold();
    pet(1).wear("shampoo");
    decorate(true);
    run(500);
    // Rebuilds only the first nest, in the middle of decorating. Its pet lets go of the
    // thermometer but keeps its foam, while the other two must still hold their toys afterwards.
    rebuild_item(thing("incubator_1"), 4);
    EXPECT_FALSE(thing("thermometer").visible) << "like all else that can be carried";
    decorate(false);
    EXPECT_TRUE(pet(2).paws.hold("toy7") && pet(3).paws.hold("toy11")) << "only the first one has a new nest";
    EXPECT_EQ(pet(1).worn("shampoo"), 1);
    run(20000);
    all_are_there(" after decorating");

    all_hold();
    // The room is left while all three paws are full; at the next visit the things must lie free,
    // not be gone with the pets that held them.
    enter("scene_hall");
    enter("scene_biologyroom");
    all_are_there(" at the next visit");
    EXPECT_EQ(place(1).data->medical_wish_type->name, "thermometer") << "the fever is there as before";

    all_hold();
    // Cleaning takes things out of the paws too, and the thermometer goes back to its shelf.
    room().wrapper_ref.clean_room();
    run(3000);
    all_are_there(" after the magic broom");
    EXPECT_EQ(thing("thermometer").parent_idx, "nursery_shelf");

    all_hold();
    // A new wish makes a pet put down what it held for the old one.
    for (int number : {2, 3}) place(number).wishes.show("beauty");
    run(500);
    for (auto name : {"toy7", "toy11"}) EXPECT_TRUE(lies_there(name)) << name << " after another wish";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(nursery, who_gets_a_thing_before_his_food_is_swallowed_puts_it_down) {
    visit({"", "food", "toy"});
    give("toy7", 1);
    ASSERT_TRUE(pet(1).playing_with_toy);
    // Food comes while the pet still plays. Eating goes first, and afterwards the toy lies free
    // instead of staying in the paws of a pet that no longer plays.
    pet(1).start_chewing(thing("food_apple"));
    EXPECT_EQ(pet(1).animation(), "eating");
    run(3000);
    EXPECT_TRUE(lies_there("toy7"));
    EXPECT_FALSE(pet(1).playing_with_toy);
}

TEST_F(nursery, a_toy_between_two_goes_to_one) {
    visit({"toy"});
    room_item& toy = thing("toy11");
    hero_item& hero = invite(1, thing("incubator_1").x, 120);
    see(hero);
    const engine::point from = toy.content_bounds().centre(), hand = hero.to_content({0, -75});
    finger(engine::touch_phase::began, from);
    // Ends at the hero's hand, in small last moves, so that the toy is within reach of both the
    // hand and the pet.
    for (auto at : {engine::point{from.x, from.y - 10}, {hand.x, hand.y + 1}, hand}) finger(engine::touch_phase::moved, at);
    // Both could take the toy at this moment; without these two checks the result below would
    // prove nothing about who goes first.
    ASSERT_TRUE(place(1).care.reaches);
    ASSERT_EQ(room().feeding.hand_for(toy, hand).hero, &hero);
    finger(engine::touch_phase::ended, hand);
    run(1000);
    EXPECT_TRUE(toy.is_in_hand);
    EXPECT_FALSE(pet(1).paws.hold("toy11"));
    EXPECT_FALSE(place(1).care.reaches) << "it lowers its paws";
    EXPECT_EQ(place(1).data->toy, 0);
}

TEST_F(nursery, a_thing_between_two_pets_goes_to_the_one_that_needs_it) {
    visit({"", "food"});
    see(thing("incubator_1"));
    const engine::point one = care::head_of(place(1)), other = care::head_of(place(2));
    engine::point hand = thing("baby_bottle").content_bounds().centre();
    finger(engine::touch_phase::began, hand);
    for (int i = 0; i < 20; ++i) {         // it turns in the hand; foot and middle are each near to one of them
        const engine::point foot = thing("baby_bottle").to_content({});
        const engine::point middle = thing("baby_bottle").bounds_without_shadow().centre();
        // Brings the mean of the bottle's foot and middle to the mean of the two heads, level with
        // the first. With heads at 100 and 300, foot at 120 and middle at 160, the hand moves 60,
        // so they lie at 180 and 220. As the bottle turns, the distance between them changes, so
        // this is repeated.
        hand = {hand.x + (one.x + other.x - foot.x - middle.x) / 2, hand.y + one.y - (foot.y + middle.y) / 2};
        finger(engine::touch_phase::moved, hand);
    }
    // Both pets hold out their paws, though only the second is hungry, so the choice is really
    // made at the release.
    ASSERT_TRUE(place(1).care.reaches && place(2).care.reaches);
    finger(engine::touch_phase::ended, hand);
    run(3000);
    EXPECT_TRUE(pet(2).paws.hold("baby_bottle"));
    EXPECT_EQ(pet(1).animation(), "idle") << "it no longer waits for the bottle";
}

TEST_F(nursery, things_lie_side_by_side_before_a_basket) {
    const std::vector<std::string> given{"toy11", "toy7", "heating_pad"};
    // In the first round the pet puts each thing down itself; in the second the child leaves the
    // room while the pet still holds it.
    for (const bool child_leaves : {false, true}) {
        visit({"toy"});
        for (const std::string& name : given) {
            place(1).wishes.forget();  // a pet that wishes for nothing takes everything
            give(name, 1);
            run(1000);
            ASSERT_TRUE(pet(1).paws.hold(name)) << name;
            if (child_leaves) come_back();
            else pet(1).paws.empty();
            run(1000);
        }
        // Comparing the names takes each pair once and no thing with itself: three things give
        // three pairs.
        for (const std::string& one : given)
            for (const std::string& other : given)
                if (one < other) {
                    const engine::box a = thing(one).bounds_without_shadow(), b = thing(other).bounds_without_shadow();
                    // The nearer right edge minus the farther left edge is the overlap. Boxes from
                    // 0 to 50 and 40 to 90 share 10, which is allowed; things that lie apart give
                    // a negative number.
                    EXPECT_LT(std::min(a.x_max, b.x_max) - std::max(a.x_min, b.x_min), 12) << one << " hides " << other;
                }
    }
}

TEST_F(nursery, a_pet_at_the_edge_of_the_screen_stays_there_while_it_is_washed) {
    visit({"beauty"});
    room_item& sponge = thing("beauty7");
    sponge.x = thing("incubator_1").x + 200;
    room_wrapper& wrapper = room().wrapper_ref;
    const float edge = engine::screen::play_area().x_min;
    // Scrolls the head to 40 from the left edge, where a carried thing would otherwise make the
    // room scroll.
    wrapper.scroll_to(wrapper.back().x + edge + 40 - head(1).x);
    const engine::point by_the_pet = head(1);
    finger(engine::touch_phase::began, sponge.content_bounds().centre());
    auto rub = [&](double ms) {
        for (int i = 0; i < ms / engine::step_ms; ++i)
            finger(engine::touch_phase::moved, {by_the_pet.x + float(i % 10), by_the_pet.y});
    };
    rub(2500);
    EXPECT_EQ(place(1).data->beauty, 1);
    rub(2500);
    EXPECT_LT(head(1).x, by_the_pet.x + 100) << "also once it is clean";
    // At height 280 the finger is away from the pet, so reaching the edge has to scroll the room
    // again and carry the head to the right.
    for (float x : {edge + 100, edge}) finger(engine::touch_phase::moved, {x, 280});
    run(500);
    EXPECT_GT(head(1).x, by_the_pet.x + 100) << "elsewhere the room scrolls as ever";
    finger(engine::touch_phase::ended, {edge, 280});
}

TEST_F(nursery, a_pet_enjoys_perfume_from_a_hand_that_keeps_still) {
    visit({"beauty"});
    room_item& bottle = thing("parfume4");
    bottle.x = thing("incubator_1").x + 200;
    see(*thing("incubator_1").item("cloud"));
    const engine::point grip = bottle.content_bounds().centre(), nozzle = bottle.to_content({70, -68});
    const engine::point face = care::head_of(place(1));
    // The nozzle, not the finger, has to meet the face, so the grip is shifted by what the nozzle
    // lacks. With the grip at 300, the nozzle at 370 and the face at 500, the finger goes to 430.
    const engine::point held{grip.x + face.x - nozzle.x, grip.y + face.y - nozzle.y};
    finger(engine::touch_phase::began, grip);
    for (int i = 0; i < 10; ++i) finger(engine::touch_phase::moved, held);
    // The finger sends no more moves from here on. The perfume must work through time alone, and
    // not before the first second is over.
    run(1000);
    EXPECT_EQ(place(1).data->beauty, 0);
    run(1000);
    EXPECT_EQ(place(1).data->beauty, 1);
    finger(engine::touch_phase::ended, held);

    // A new wish after the finger has let go: the count would rise to 2 if the bottle still worked
    // where it was last held.
    place(1).wishes.show("beauty");
    run(3000);
    EXPECT_EQ(place(1).data->beauty, 1) << "nobody is there";
}

TEST_F(nursery, a_bottle_is_carried_past_a_pet_that_is_not_hungry) {
    visit({"", "", "food"});
    room_wrapper& wrapper = room().wrapper_ref;
    const float edge = engine::screen::play_area().x_max;
    // Puts the head 45 from the right edge, so the way to the edge leads over the pet. As it has
    // no wish for food, it must not hold the room still.
    wrapper.scroll_to(wrapper.back().x + edge - 45 - head(1).x);
    const engine::point passed = head(1);
    const engine::box bottle = thing("baby_bottle").content_bounds();
    finger(engine::touch_phase::began, {bottle.centre().x, bottle.y_min + 10});
    for (float x : {passed.x - 10, passed.x, edge}) finger(engine::touch_phase::moved, {x, passed.y});
    run(500);
    EXPECT_LT(head(1).x, passed.x - 100);
    finger(engine::touch_phase::ended, {edge, passed.y});
}

TEST_F(nursery, what_is_carried_past_a_pet_leaves_no_trace) {
    // Saved before the visit, so the room is entered with the basket already rented.
    lib_database::save_rented_item("beauty_basket", "beauty_basket", 1);
    visit({"", "food", ""});
    room_item& shampoo = thing("beauty1");
    room().drag.take_out(shampoo, false);
    shampoo.x = thing("incubator_3").x + 110, shampoo.y = 120;
    for (const char* what : {"shampoo", "cream"}) {
        const bool is_cream = what == std::string("cream");
        const engine::point by = see(pet(3)), face = care::head_of(place(3));
        finger(engine::touch_phase::began, is_cream ? cream() : shampoo.content_bounds().centre());
        float most = 0;
        // Twenty moves, from 80 on one side of the face to -72 on the other.
        for (float x = 80; x > -80; x -= 8) {
            finger(engine::touch_phase::moved, {face.x + x, is_cream ? by.y : face.y - 40});
            // The thickest layer on the way is kept to show that the pet was really touched;
            // otherwise the 0 at the end would prove nothing.
            most = std::max(most, pet(3).worn(what));
        }
        EXPECT_GT(most, 0) << what;
        finger(engine::touch_phase::ended, {face.x - 80, 280});
        run(3000);
        EXPECT_EQ(pet(3).worn(what), 0) << what;
        tap(head(3));
        EXPECT_EQ(pet(3).animation(), "excited") << what;
    }
}

TEST_F(nursery, a_blob_of_cream_is_for_one_pet) {
    visit({"", "food", ""});
    see(thing("incubator_2"));
    for (const int blob : {1, 2}) {
        finger(engine::touch_phase::began, cream());
        // The first blob is rubbed only until the cream is fully on. For the second the condition
        // can't become true, so all 150 moves follow and rub the cream in.
        rub(head(1), 150, [&] { return pet(1).thickest("cream") >= 1 && blob == 1; });
        rub(head(3), 50);
        finger(engine::touch_phase::ended, head(3));
        EXPECT_EQ(pet(3).worn("cream"), 0) << "blob " << blob;
        // The comparison gives 1 after the first blob and 0 after the second. Pet 3 stays at 0
        // both times, although the same finger goes on to rub it.
        EXPECT_EQ(pet(1).worn("cream"), blob == 1) << "the second one rubs it in";
    }
}

TEST_F(nursery, a_foamy_pet_answers_like_any_other) {
    visit({"medical", "food", ""});
    for (const int number : {1, 2, 3}) pet(number).wear("shampoo");
    give("toy7", 3);
    run(1000);
    // Kept before the taps, since a pet at play has to go on with this very animation when it is
    // tapped.
    const std::string_view plays = pet(3).animation();
    for (const auto& [number, answer] : {std::pair(1, std::string_view("sick_hot_no")), {2, "no"}, {3, plays}}) {
        see(pet(number));
        tap(head(number));
        EXPECT_EQ(pet(number).animation(), answer);
    }
    // The answer to a tap is short; foam or not, each pet must then return to what its own wish
    // looks like.
    run(3000);
    EXPECT_TRUE(pet(2).animation().starts_with("hungry")) << "it asks on";
    EXPECT_TRUE(pet(1).animation().starts_with("sick_hot"));
    run(20000);
    EXPECT_TRUE(lies_there("toy7"));
}

TEST_F(nursery, a_pet_that_is_often_tapped_looks_about_and_naps_all_the_same) {
    visit({"", "food", "toy"});
    bool has_looked = false, has_napped = false;
    // What the pet does on its own is left to chance, so there are up to 100 rounds of one tap and
    // eight seconds, ended early once both were seen. If each tap started its waiting anew, it
    // might never get to either.
    for (int i = 0; i < 100 && !(has_looked && has_napped); ++i) {
        tap(see(pet(1)));
        for (int second = 0; second < 8; ++second) {
            run(1000);
            has_looked |= pet(1).animation() == "random";
            has_napped |= pet(1).is_sleeping();
        }
    }
    EXPECT_TRUE(has_looked && has_napped);
}

TEST_F(nursery, a_grown_up_pet_is_stroked_and_stays) {
    visit({""});
    place(1).wishes.finish();
    run(5000);
    give("toy7", 1);
    const engine::point face = see(pet(1));
    finger(engine::touch_phase::began, face);
    // The toy is still in use, so this long stroke must not end the play.
    rub(face, 90);
    finger(engine::touch_phase::ended, face);
    EXPECT_TRUE(pet(1).playing_with_toy) << "it plays on";
    run(20000);
    // The end of the stroke is judged at the start of the second round, where the pet must not
    // have jumped. Two moves still count as a tap, so that release sends it off.
    for (const int moves : {90, 2}) {      // a stroke, then a tap whose finger rolls
        EXPECT_FALSE(pet(1).animation().starts_with("jump"));
        finger(engine::touch_phase::began, face);
        rub(face, moves);
        EXPECT_TRUE(pet(1).animation().starts_with("grooming")) << pet(1).animation();
        finger(engine::touch_phase::ended, face);
        run(100);
    }
    EXPECT_TRUE(pet(1).animation().starts_with("jump"));
    run(5000);                             // until it has arrived
}

TEST_F(nursery, pets_take_turns) {
    visit({"", "", ""});
    std::array<int, 3> came_true{};
    for (int second = 1; second <= 400; ++second) {
        run(1000);
        int wishing = 0;
        for (int number = 1; number <= 3; ++number) wishing += !pet(number).needed_need.empty();
        // With three pets in the room, one is always left without a wish, so that a child is not
        // asked for everything at once.
        EXPECT_LE(wishing, 2);
        // Each twentieth second all open wishes come true, which gives 20 chances in 400 seconds.
        // The comma keeps counting and fulfilling in one statement under the if.
        for (int number = 1; number <= 3; ++number)
            if (second % 20 == 0 && !pet(number).needed_need.empty())
                ++came_true[std::size_t(number - 1)], place(number).wishes.come_true();
    }
    // Each pet gets its four wishes and then no more, and none is passed over for the others.
    EXPECT_EQ(came_true, (std::array{4, 4, 4}));
}

TEST_F(nursery, what_comes_while_the_room_is_decorated_is_seen_afterwards) {
    visit({""});
    room_item& drunk = thing("biology_potion");
    const std::string bottle = drunk.idx;
    // Name and function are copied because the bottle is destroyed below, while both are still
    // needed after that.
    const auto on_eat = drunk.on_eat;
    decorate(true);
    pet(1).on_eat(drunk);
    room().destroy_and_remove_item(drunk);
    on_eat(thing("incubator_1"));
    // While decorating, neither the new bottle nor the progress may be seen; once it is over, both
    // must be. Hence each visible has to differ from decorating.
    for (const bool decorating : {true, false}) {
        if (!decorating) decorate(false);
        run(1500);
        EXPECT_NE(thing(bottle).visible, decorating);
        EXPECT_NE(thing("incubator_1").item("progress")->visible, decorating);
    }
}

TEST_F(nursery, rented_toys_go_home_when_the_time_is_up) {
    lib_database::save_rented_item("toybox", "toybox", 1);
    visit({"toy"});
    thing("toybox").insert_item(thing("toy7"), insert_request{.no_anim = true});
    EXPECT_EQ(thing("toy7").parent_idx, "toybox") << "an open box takes all toys";
    give("toy2", 1);
    run(1000);
    ASSERT_TRUE(pet(1).paws.hold("toy2"));
    pet(1).paws.empty();
    run(1500);
    EXPECT_EQ(thing("toy2").parent_idx, "") << "pets don't tidy up";
    give("toy2", 1);
    run(1000);
    ASSERT_TRUE(pet(1).paws.hold("toy2"));
    // The rental is removed while the pet holds the toy. After the event the toy must leave the
    // paws for the box, shown there but out of the finger's reach.
    lib_database::set_data("rented_items", "toybox", nullptr);
    engine::events::dispatch({"settings_event", {{"action", "video_ads_state_change"}}});
    run(100);
    EXPECT_EQ(thing("toy2").parent_idx, "toybox");
    EXPECT_TRUE(thing("toy2").shown());
    EXPECT_FALSE(thing("toy2").heeds_fingers());
    EXPECT_FALSE(pet(1).paws.hold("toy2"));
    // The free toy goes the other way: it was in the box and would be locked in with the rented
    // ones.
    EXPECT_EQ(thing("toy7").parent_idx, "") << "it is free for all, always";
    EXPECT_TRUE(lies_there("toy7"));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(nursery, rented_toys_lie_in_their_box_whoever_stands_before_it) {
    lib_database::save_rented_item("toybox", "toybox", 1);
    visit_with_hero("biologyroom", {1210, 80});
    for (auto toy : {"toy1", "toy2", "toy5", "toy6", "toy9"}) EXPECT_EQ(thing(toy).parent_idx, "toybox") << toy;
}

TEST_F(nursery, who_pulls_at_a_thing_that_stays_is_shown_a_price_only_on_a_box) {
    lib_popups::load();
    lib_popups::init(engine::stage(), engine::screen::play_area().centre());
    // An egg that takes an hour can't get ripe during the test, so a tap on it still has a price
    // to show.
    hatching_places::place_egg(1, 1, 3600);
    enter("scene_biologyroom");
    const engine::point egg = see(*thing("incubator_1").item("egg"));
    drag(egg, {egg.x, egg.y - 40}, 300);
    run(500);
    EXPECT_FALSE(lib_popups::open_popup());
    tap({egg.x, egg.y});
    run(500);
    EXPECT_TRUE(lib_popups::open_popup());
    lib_popups::close_popup();
    run(1000);

    const engine::point toy = see(thing("toy4"));
    const auto& price = *thing("toybox").item("rent_button");
    finger(engine::touch_phase::began, toy);
    // A move of 8 is enough for the price to stir. The finger then stays down for a second and
    // goes on, and its release must not start the same movement again.
    finger(engine::touch_phase::moved, {toy.x, toy.y - 8});
    run(50);
    EXPECT_NE(price.x_scale, 1) << "at once";
    run(1000);
    finger(engine::touch_phase::ended, {toy.x, toy.y - 30});
    run(50);
    EXPECT_EQ(price.x_scale, 1) << "and once";
}

TEST_F(nursery, a_closed_box_swallows_nothing) {
    visit({"toy"});
    for (const auto& [name, box] : {std::pair("toy7", "toybox"), {"toy11", "toybox"}, {"beauty7", "beauty_basket"}}) {
        room_item& free = thing(name);
        const engine::point over = see(thing(box)), from = free.content_bounds().centre();
        // Nothing is rented here, so the box and the basket are closed. What is dropped on them
        // has to stay outside, or the child couldn't get it back.
        drag(from, {over.x, over.y - 20}, 300);
        run(1500);
        EXPECT_EQ(free.parent_idx, "") << name;
        come_back();
        EXPECT_TRUE(lies_there(name)) << name << " at the next visit";
    }
    give("toy7", 1);
    EXPECT_EQ(place(1).data->toy, 1) << "a child without coins helps its pet";
}

TEST_F(nursery, hours_away_are_no_care) {
    play_time_log::load();
    visit({""});
    run(60000);
    engine::loop::suspend();
    // Two hours pass while the game is suspended. Only the 60 seconds before and the 30 after may
    // count, about 90000 ms; with the break it would be over seven million.
    engine::loop::resume(7200);
    run(30000);
    enter("scene_hall");
    const play_time cared = hatching_places::read_play_time(1);
    EXPECT_NEAR(cared.time_needed.value_or(0), 90000, 5000);
    EXPECT_EQ(cared.visits_needed, 3);
}

TEST_F(nursery, an_egg_takes_no_longer_when_the_clock_is_set_back) {
    hatching_places::place_egg(1, 1, 3600);
    visit({});
    // A start one day ahead is what a clock set back by a day looks like. Counted plainly, an egg
    // of one hour would then need 25, but the nest's clock may show 1 at most.
    place(1).data->start_time += 86400;
    place(1).store();
    run(600);
    const auto& clock = *thing("incubator_1").item<game_object>("clock");
    EXPECT_LE(std::stoi(clock.item<engine::text>("hours")->content()), 1);
}

TEST_F(nursery, developers_leave_no_trace_of_an_illness) {
    tavrin_settings.debug = true;
    visit({"medical"});
    // The fever must be seen first, or its absence after the forced wish would say nothing.
    ASSERT_GT(pet(1).worn("hot"), 0);
    engine::events::dispatch({"debug_force_mini_needs", {{"type_of_need", 3}}});
    EXPECT_EQ(pet(1).worn("hot"), 0);
    EXPECT_EQ(pet(1).needed_need, "food");
    place(1).wishes.come_true();
    run(20000);
    // A forced wish comes back after it is fulfilled, and the fulfilment still counts once.
    EXPECT_EQ(pet(1).needed_need, "food") << "again";
    EXPECT_EQ(place(1).wishes.counted(), 1);
    engine::events::dispatch({"debug_force_remove_needs"});
    EXPECT_EQ(pet(1).animation(), "idle");
    // From here on the event is meant for another mini, so pet 1 must stay without a wish.
    engine::scenes::set_variable("debug_selected_mini", 2);
    engine::events::dispatch({"debug_force_mini_needs", {{"type_of_need", 4}}});
    EXPECT_EQ(pet(1).needed_need, "") << "another one is meant";
}

TEST_F(nursery, a_ball_is_a_toy) {
    visit({"toy"});
    give("ball", 1);
    EXPECT_EQ(place(1).data->toy, 1);
    run(20000);
    EXPECT_TRUE(lies_there("ball"));
    EXPECT_EQ(errors, std::vector<std::string>());
}

// All that a toy needs is a table entry, here that of another room's table.
TEST_F(nursery, a_new_toy_needs_no_compiler) {
    visit({"toy"});
    std::filesystem::create_directories(folder / "data/rooms/new_toys");
    // The stream is a temporary and closes at the end of this statement, so the table is complete
    // on disk before it is read.
    std::ofstream(folder / "data/rooms/new_toys/items.json") << R"({"kite": {
        "drawing": "rooms/biologyroom/toy3", "add_functions": ["add_toy_functions"],
        "properties": {"is_moveable": true, "toy_index": 3, "play_family": "toys1_3_6_random"}}})";
    engine::files::use(engine::files::folder::resources, folder);
    // The table is asked for while the resources point to the test's folder, and only then are
    // they set back. The kite below is placed by this table's name, after the folder has changed
    // again.
    item_definitions::of("new_toys");
    engine::files::use(engine::files::folder::resources, paths::resources);

    item_placement kite;
    kite.name = kite.id = "kite", kite.def = "new_toys", kite.layer = "floor";
    kite.x = thing("incubator_1").x + 120, kite.y = 120;
    room().add_item(kite)->enabled = true;
    run(100);
    give("kite", 1);
    EXPECT_EQ(place(1).data->toy, 1);
    run(1500);
    EXPECT_TRUE(pet(1).paws.hold("kite"));
    // The clip comes from the play_family written in the table above, so no code has to know the
    // kite's name.
    EXPECT_TRUE(pet(1).animation().starts_with("toys1_3_6")) << pet(1).animation();
    run(15000);
    EXPECT_TRUE(lies_there("kite"));
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
