// The things of the chemistry lab, as a child plays with them.
#include <gtest/gtest.h>

#include "engine/loop.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services/popups.hpp"
#include "game/items/chemistryroom/closet_ingredients.hpp"
#include "game/items/chemistryroom/potions.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/ui/round_button.hpp"
#include "tests/game/visiting.hpp"

using namespace chemistryroom;

namespace {

// Plays with the lab's furniture, potions and heroes, and checks pictures, stock and saved state
// against each other. The fixture's own tap hands an event straight to a thing, while
// visiting::tap, finger and drag go through points on the screen, where something else may be in
// the way. Stock and scene variables are set before the lab is entered, because its shelves are
// expected to show them from the start. Slots and things are looked up anew at each use, so the
// helpers also work after come_back.
class chemistryroom : public visiting {
protected:
    // Sends only the end of a touch, without a point, so the thing needn't be in view and nothing
    // can cover it. It hides visiting::tap, which must be named in full where the place matters.
    void tap(std::string_view name, std::string_view part = {}) {
        item_event event;
        event.phase = engine::touch_phase::ended;
        event.part = thing(name).item(part);
        thing(name).on_touch(event);
    }
    // The id must have a slot on the rack, since the pointer is followed unchecked.
    static stock_slot& potion(int id) { return *thing("potions").owned<potions_rack>()->slot(id); }
    static stock_slot& ingredient(int id) { return thing("closet_ingredients").owned<ingredients_closet>()->slot(id); }
    // Measured from the feet of character_1, 9 to the left and 45 up: feet at (700, 150) give
    // (691, 105).
    static engine::point mouth() {
        const engine::point feet = thing("character_1").to_content({});
        return {feet.x - 9, feet.y - 45};
    }
    // What is for sale there is bought for coins.
    static void buy(std::string_view thing_for_sale) {
        services::popup_params shown;
        services::lib_popups.show_popup = [&](std::string_view, const services::popup_params& params) { shown = params; };
        see(thing(thing_for_sale));            // at the left edge: its shelf stands beside the screen
        // Moves by the gap between the two left edges: with the play area starting at 0 and the
        // thing at 200, the move is -200.
        rooms::current()->wrapper()->move(engine::screen::play_area().x_min - thing(thing_for_sale).content_bounds().x_min);
        visiting::tap(thing(thing_for_sale).part("rv_button").content_bounds().centre());
        run(500);
        // No popup opens. Its recorded callback is called instead, which stands for the player
        // agreeing to pay.
        shown.pay_callback();
    }
    static float beam() { return thing("scale").part("balance_scale_tilt").rotation; }
    static void weigh(std::string_view weight, std::string_view pan) {
        EXPECT_TRUE(thing(pan).insert_item(thing(weight), insert_request{.no_anim = true}));
        thing(weight).save();
    }
};

TEST_F(chemistryroom, the_buttons_on_its_furniture_keep_their_size) {
    enter("scene_chemistryroom");
    auto& button = thing("closet_ingredients").part<round_button>("button");
    const float width = button.content_bounds().width();
    button.bounce_hint();
    run(1000);
    EXPECT_FLOAT_EQ(button.content_bounds().width(), width);
}

TEST_F(chemistryroom, scales_lower_the_heavier_pan_and_find_it_so_again) {
    enter("scene_chemistryroom");
    weigh("weight_1", "balance_scale_left");
    run(1500);
    // The sign tells which pan is heavier, not by how much: 1 against 0 gives -20, and 3 against 1
    // gives 20.
    EXPECT_FLOAT_EQ(beam(), -20);
    weigh("weight_3", "balance_scale_right");
    run(1500);
    EXPECT_FLOAT_EQ(beam(), 20);
    // A larger y is lower, so the heavier right pan at -80 hangs below the left one at -120.
    EXPECT_FLOAT_EQ(thing("balance_scale_right").y, -80);

    come_back();
    EXPECT_FLOAT_EQ(beam(), 20);
    EXPECT_FLOAT_EQ(thing("balance_scale_left").y, -120);
    weigh("weight_2", "balance_scale_left");
    run(1500);
    EXPECT_FLOAT_EQ(beam(), 0) << "one and two are three";
    // Takes the weight over from the right pan, so that all three now share the left one.
    weigh("weight_3", "balance_scale_left");
    const float places[] = {thing("weight_1").x, thing("weight_2").x, thing("weight_3").x};
    // (i + 1) % 3 compares the first with the second, the second with the third and the third with
    // the first.
    for (int i : {0, 1, 2}) EXPECT_GT(std::abs(places[i] - places[(i + 1) % 3]), 10) << "they hide each other";
}

TEST_F(chemistryroom, finds_water_lamp_and_colour_as_they_were_left) {
    enter("scene_chemistryroom");
    auto colour = [] { return thing("objects_on_red_table_mini").part<engine::sprite>("sprite_sheet").tint; };
    auto warmth = [] { return thing("experimental_tank").part("thermometer_pointer").rotation; };
    // The pointer swings rather than going round: up to 75, back through 0 to -75, and up again.
    // At 0 the next step depends on the direction, so one reading alone doesn't tell what a tap
    // will do.
    for (float expected : {75, 0, -75, 0, 75}) {
        tap("experimental_tank");
        run(300);
        EXPECT_EQ(warmth(), expected);
    }
    tap("sink"), tap("potato");
    // Each change gets its time before the next tap, so that the colour is read after the last one
    // has finished.
    for (int change = 0; change < 5; ++change) tap("objects_on_red_table_mini"), run(4000);
    const engine::colour poured = colour();

    // The second visit loads what was kept through the first, so a value that survives only one
    // return is found out.
    for (int visit = 1; visit <= 2; ++visit) {
        come_back();
        EXPECT_EQ(warmth(), 75) << visit;
        EXPECT_TRUE(thing("sink").is_on && thing("potato").is_on) << visit;
        EXPECT_EQ(colour(), poured) << "also when the order was drawn anew";
    }
    // A tank that had started afresh would go to 75 with this tap; one that carries on from 75
    // goes to 0.
    tap("experimental_tank");
    run(300);
    EXPECT_EQ(warmth(), 0);
}

TEST_F(chemistryroom, nothing_vanishes_behind_the_still) {
    enter("scene_chemistryroom");
    room_item& atom = thing("model_1");
    // The place is turned into room coordinates and raised by 30, and check_only asks where the
    // atom would land without dropping it. The atom does stay at that place afterwards.
    auto falls_to_the_floor = [&](const char* over) {
        const engine::point at = room().to_local(thing(over).to_content({}));
        atom.x = at.x, atom.y = at.y - 30;
        return calc_drop_point(room(), atom, {.check_only = true, .no_debug_draw = true}).on_floor;
    };
    EXPECT_TRUE(falls_to_the_floor("cooking_set"));
    EXPECT_FALSE(falls_to_the_floor("sink"));
    // The last question left the atom above the sink, and there it is dropped now. With the two
    // questions swapped it would fall over the still.
    atom.let_go();
    EXPECT_EQ(atom.parent_idx, "sink") << "in its water";
    come_back();
    EXPECT_EQ(thing("model_1").parent_idx, "sink");
}

TEST_F(chemistryroom, a_finger_means_what_it_sees_through_the_still) {
    visit_with_hero("chemistryroom", {800, 120});
    hero_item& hero = *thing("character_1").as_hero();
    room_item& still = thing("cooking_set");
    see(still);
    const engine::box drawn = still.content_bounds();
    // Turns shares of the drawn box into a point: in a box that starts at 100 and is 200 wide, 0.3
    // across gives 160.
    const auto at = [&](float across, float down) {
        return engine::point{drawn.x_min + drawn.width() * across, drawn.y_min + drawn.height() * down};
    };
    // The flask belongs to the still whoever stands behind it, but the gap does so only while
    // nobody is there. The still is switched on through the gap, off at the flask, and must then
    // stay off when the hero is touched through the gap.
    const engine::point flask = at(0.3f, 0.65f), gap = at(0.68f, 0.6f);
    visiting::tap(gap);
    EXPECT_TRUE(still.is_on) << "nobody is behind it";
    const engine::point behind = thing("left_container").to_content({20, -35});
    hero.x = room().to_local(behind).x, hero.y = hero.parent()->to_local(behind).y;
    hero.let_go();
    run(1000);
    ASSERT_EQ(hero.parent_idx, "left_container");
    visiting::tap(flask);
    EXPECT_FALSE(still.is_on);
    finger(engine::touch_phase::began, gap);
    // The small pull lets the touch take hold of the hero. The finger ends where it began, which
    // must not count as a tap on the still.
    finger(engine::touch_phase::moved, {gap.x, gap.y - 20});
    EXPECT_TRUE(hero.is_focus);
    finger(engine::touch_phase::ended, gap);
    EXPECT_FALSE(still.is_on);
}

TEST_F(chemistryroom, a_hero_over_the_basin_washes_his_hands) {
    visit_with_hero("chemistryroom", {300, 120});
    room_item& hero = thing("character_1");
    hero.x = 130, hero.y = 60;
    ASSERT_TRUE(thing("left_container").insert_item(hero, insert_request{.no_anim = true}));
    hero.save();
    run(100);
    EXPECT_EQ(hero.as_hero()->character.animation_mode, "wash_hands");
    // Long enough to show that washing doesn't end by itself while he stands there.
    run(8000);
    EXPECT_EQ(hero.as_hero()->character.animation_mode, "wash_hands");
    come_back();
    run(1000);
    EXPECT_EQ(thing("character_1").as_hero()->character.animation_mode, "wash_hands");
}

TEST_F(chemistryroom, suits_go_over_the_clothes_and_off_again) {
    visit_with_hero("chemistryroom", {300, 120});
    hero_character& hero = thing("character_1").as_hero()->character;
    // These are his own clothes, dress 3 and glasses 2, which have to return when a suit comes
    // off.
    hero.set_dress(3), hero.set_hat(0), hero.set_glasses(2);
    ASSERT_TRUE(thing("changing_tube").insert_item(thing("character_1"), insert_request{.no_anim = true}));
    // Read in order, as each press builds on the one before. The first three change suit for suit,
    // and pressing the third button again brings back 3 and 2, so the suits between must not be
    // remembered as his own clothes. The last two put one suit on and take it off.
    struct {
        const char* button;
        int dress, glasses;
    } const presses[] = {{"tube_button1", 24, 14}, {"tube_button2", 23, 14}, {"tube_button3", 22, 0},
                         {"tube_button3", 3, 2},   {"tube_button2", 23, 14}, {"tube_button2", 3, 2}};
    for (auto [button, dress, glasses] : presses) {
        tap("changing_tube", button);
        // Pressed before the first change has had any time, so it must be ignored. Otherwise the
        // first row would end in his own clothes, and the second in dress 24 instead of 23.
        tap("changing_tube", "tube_button1");  // one change at a time
        run(400);
        EXPECT_EQ(hero.current_dress, dress) << button;
        EXPECT_EQ(hero.current_glasses, glasses) << button;
        // The suits here are 22 to 24 and his own dress is 3, so dress > 20 means that a suit is
        // on and its button shines.
        EXPECT_EQ(thing("changing_tube").part(std::string(button) + "_shine").visible, dress > 20);
    }
}

TEST_F(chemistryroom, pays_once_for_the_potions_made) {
    double paid = 0;
    // Adds up the payments instead of keeping the last one: paying again on the second visit would
    // make 0.2.
    engine::events::listen(*this, "coins_progress",
                           [&](const engine::event& e) { paid += e.fields["progress"].get<double>(); });
    engine::scenes::set_variable("new_potion_cooking", 0.1);
    enter("scene_chemistryroom");
    come_back();
    EXPECT_DOUBLE_EQ(paid, 0.1);
}

TEST_F(chemistryroom, a_potion_is_the_players_until_it_is_drunk) {
    constexpr int love = 14;
    enter("scene_hall");
    lib_database::inc_potions_qty("potion_14");
    visit_with_hero("chemistryroom", {1240, 150});
    see(thing("potions"));
    const auto shelf = [] { return potion(love).content_bounds().centre(); };
    // A pull downwards takes the bottle out, while the sideways drag further down only moves the
    // shelf. The finger stays on the screen, and each caller decides how the touch goes on.
    const auto take = [&] {
        finger(engine::touch_phase::began, shelf());
        finger(engine::touch_phase::moved, {shelf().x, shelf().y + 12});
        EXPECT_EQ(potion(love).count(), 0) << "it is in the hand";
    };
    // Shelf and stored quantity are compared together, as a bottle could come back to one and be
    // lost or doubled in the other.
    const auto is_back = [&](const char* after) {
        run(1000);
        EXPECT_EQ(potion(love).count(), 1) << after;
        EXPECT_EQ(lib_database::get_potions_qty("potion_14"), 1) << after;
    };
    visiting::tap(shelf());
    is_back("a tap");
    take();
    finger(engine::touch_phase::ended, {100, 250});
    is_back("let go");
    take();
    // The finger is never lifted in this case nor in the next, so the bottle has to come back
    // without the end of a touch.
    engine::loop::suspend();
    engine::loop::resume();
    is_back("a call");
    take();
    come_back();
    see(thing("potions"));
    is_back("a visit elsewhere");
    drag(shelf(), {shelf().x + 60, shelf().y});
    is_back("the shelf was pulled");

    take();
    finger(engine::touch_phase::moved, mouth());
    run(100);
    finger(engine::touch_phase::ended, mouth());
    // The second pass shows that the effect was kept and that the drunk bottle didn't return with
    // the new visit.
    for (int visit = 1; visit <= 2; ++visit) {
        run(1000);
        EXPECT_EQ(thing("character_1").as_hero()->character.potion_mode, "potion_love") << visit;
        EXPECT_EQ(potion(love).count(), 0) << visit;
        come_back();
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(chemistryroom, a_swipe_past_a_hero_scrolls_the_potions_and_takes_none_out) {
    enter("scene_hall");
    // With one of each on the shelf, a bottle taken out by mistake shows as a count of 0.
    for (const int id : def_potions::potion_order()) lib_database::inc_potions_qty(def_potions::get(id).database_name);
    visit_with_hero("chemistryroom", {1220, 70}, 3);  // his ears reach over the lower shelf
    see(thing("potions"));
    run(1500);
    const engine::box ears = thing("character_3").content_bounds();
    const auto last_on_shelf = [] { return potion(def_potions::potion_order().back()).content_bounds(); };
    const engine::box before = last_on_shelf();
    const float y = before.y_max - 10;
    finger(engine::touch_phase::began, {ears.x_max + 40, y});
    // Small steps carry the finger from 40 beside the hero to his middle, so it crosses his edge
    // while the swipe is under way. The shelf must follow by more than 40, which means it still
    // moves after the finger has reached him.
    for (float x = ears.x_max + 40; x > ears.centre().x; x -= 5) finger(engine::touch_phase::moved, {x, y});
    for (const int id : def_potions::potion_order()) EXPECT_EQ(potion(id).count(), 1) << id;
    EXPECT_LT(last_on_shelf().x_min, before.x_min - 40);
}

// Also when the shelf was scrolled before the bottle left it, even past its end, or the finger was gone by then.
TEST_F(chemistryroom, a_potion_flies_back_to_its_place) {
    constexpr int fourth = 3;
    const int id = def_potions::potion_order()[fourth];
    enter("scene_hall");
    lib_database::inc_potions_qty(def_potions::get(id).database_name);
    enter("scene_chemistryroom");
    // A bottle off the shelf is the last child of the front layer; null means that there is none.
    const auto bottle = [] {
        const auto& held = room().layer("front0")->children();
        return held.empty() ? nullptr : dynamic_cast<room_item*>(held.back().get());
    };
    // First the sideways pull, then whether the finger also moves down before it lifts. With {-60,
    // false} it makes ten steps of 6 to the left, and the touch then ends 130 below without a move
    // there, so only its end can bring the bottle out.
    struct {
        float along;
        bool is_carried;
    } const ways[] = {{0, true}, {-60, true}, {-60, false}, {-150, true}, {150, true}};
    for (const auto [along, is_carried] : ways) {
        see(thing("potions")), run(1000);
        const engine::point at = potion(id).content_bounds().centre(), out{at.x + along, at.y + 130};
        finger(engine::touch_phase::began, at);
        for (int step = 1; step <= 10; ++step)
            finger(engine::touch_phase::moved, {at.x + along * float(step) / 10, at.y});
        if (is_carried) {
            finger(engine::touch_phase::moved, out);
            ASSERT_TRUE(bottle()) << along;
            EXPECT_TRUE(bottle()->content_bounds().contains(out)) << along;
        }
        finger(engine::touch_phase::ended, out);
        const engine::ref<room_item> flying = bottle();
        ASSERT_TRUE(flying) << along;
        // Steps the loop singly up to the first sign of fading, which has to begin at the bottle's
        // place. A longer run would remove the bottle before it could be measured, and the limit
        // of 60 ends the wait if it never fades.
        for (int step = 0; step < 60 && flying->alpha == 1; ++step) engine::loop::step();
        ASSERT_LT(flying->alpha, 1) << along;
        // The slot is measured now and not before the pull, since the shelf may have moved
        // meanwhile.
        const engine::point place = potion(id).to_content({}), there = flying->to_content({});
        EXPECT_LT(std::hypot(there.x - place.x, there.y - place.y), 10) << along;
        EXPECT_TRUE(thing("potions").content_bounds().contains(there)) << along;
        run(1000);
        EXPECT_EQ(potion(id).count(), 1) << along;
    }
}

TEST_F(chemistryroom, the_clean_potion_ends_the_others_and_comes_back) {
    visit_with_hero("chemistryroom", {1260, 150});  // a zombie's arms don't reach the little table from there
    hero_character& hero = thing("character_1").as_hero()->character;
    // The second round needs a new bottle on the table; without one, at(0) throws and the test
    // fails.
    for (int time = 1; time <= 2; ++time) {
        hero.set_potion("potion_zombie");
        run(1000);
        const engine::ref<room_item> bottle = dynamic_cast<room_item*>(thing("table_potion_clean").layer("inside")->children().at(0).get());
        see(*bottle);
        drag(bottle->content_bounds().centre(), {mouth().x, mouth().y});
        run(3000);
        EXPECT_EQ(hero.potion_mode, "") << time;
        // The engine::ref becomes false once its bottle is gone, which a plain pointer couldn't
        // show.
        EXPECT_FALSE(bottle);
    }
}

TEST_F(chemistryroom, sells_surprises_that_fly_to_their_shelves) {
    enter("scene_chemistryroom");
    lib_database::set_stats_data("coins", 4);
    const auto stock = [](std::string_view kind, int kinds) {
        int all = 0;
        for (int id = 1; id <= kinds; ++id) all += lib_database::get_potions_qty(std::string(kind) + std::to_string(id));
        return all;
    };
    // The slot function lets one loop read both shelves. kinds is the highest id looked at, and
    // sold is how many different slots must shine after one purchase.
    struct {
        const char* table;
        stock_slot& (*slot)(int id);
        int kinds, sold;
    } const offers[] = {{"table_potion_random", potion, 18, 1}, {"basket_ingredients", ingredient, 9, 3}};
    for (auto [table, slot, kinds, sold] : offers) {
        const auto price = [&, table = table]() -> auto& { return thing(table).part("rv_button"); };
        visiting::tap(see(thing(table)));
        run(50);
        EXPECT_GT(price().x_scale, 1) << "whoever touches the thing sees what it costs: " << table;
        buy(table);
        EXPECT_FALSE(price().visible) << "one after the other";
        // Decorating starts while the surprises are on their way, and they must arrive all the
        // same. The price stays hidden until decorating ends, even though the sale is over by
        // then.
        decorate(true);
        run(3000);
        int shining = 0;
        for (int id = 1; id <= kinds; ++id) {
            if (!slot(id).item("unlock_shine")) continue;
            ++shining;
            EXPECT_GE(slot(id).content_bounds().x_min, engine::screen::play_area().x_min) << "out of sight";
        }
        EXPECT_EQ(shining, sold) << table;
        EXPECT_FALSE(price().visible);
        decorate(false);
        EXPECT_TRUE(price().visible);
    }
    // The 4 coins pay for both purchases exactly, and the stock grows by the 1 potion and 3
    // ingredients that were seen to shine.
    EXPECT_EQ(lib_database::coins(), 0);
    EXPECT_EQ(stock("potion_", 18), 1);
    EXPECT_EQ(stock("ingredient_", 9), 3);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(chemistryroom, shows_what_is_new_once) {
    enter("scene_hall");
    engine::scenes::set_variable("finish_potion", "potion_fart");
    // Doubled and unknown entries must do no harm, and the same goes for the 2 and the 77 below.
    // The brewed potion comes first: visit one shows potion 7 and ingredient 2, visit two only
    // potion 11, and visit three neither potion.
    engine::scenes::set_variable("potions_bought", {"potion_ice.png", "potion_ice.png", "nonsense"});
    engine::scenes::set_variable("ingredients_tab", {2, 2, 77});
    const auto shines = [](const stock_slot& slot) { return slot.item("unlock_shine") != nullptr; };
    enter("scene_chemistryroom");
    run(1500);
    EXPECT_TRUE(shines(potion(7)));
    EXPECT_FALSE(shines(potion(11))) << "next time";
    EXPECT_TRUE(shines(ingredient(2)));
    EXPECT_LT(potion(7).content_bounds().x_max, thing("closet_potions").content_bounds().x_max) << "it is in sight";
    come_back();
    EXPECT_TRUE(shines(potion(11)));
    EXPECT_FALSE(shines(potion(7)) || shines(ingredient(2)));
    come_back();
    EXPECT_FALSE(shines(potion(11)));
}

TEST_F(chemistryroom, opens_its_shelves_where_there_are_potions) {
    // Both side edges must lie within the closet, so a bottle that is cut off doesn't count.
    const auto is_in_sight = [](int id) {
        const engine::box shelf = thing("closet_potions").content_bounds(), drawn = potion(id).content_bounds();
        return drawn.x_min >= shelf.x_min && drawn.x_max <= shelf.x_max;
    };
    const auto visit = [this] { enter("scene_hall"), enter("scene_chemistryroom"), run(1500); };
    const std::span order = def_potions::potion_order();
    // The two must stand too far apart to be in sight together, or the checks that one of them is
    // hidden could not hold.
    const int first = order[0], last = order[8];
    lib_database::inc_potions_qty(def_potions::get(last).database_name);
    visit();
    EXPECT_TRUE(is_in_sight(last));
    EXPECT_FALSE(is_in_sight(first));

    lib_database::inc_potions_qty(def_potions::get(first).database_name);
    visit();
    EXPECT_TRUE(is_in_sight(first));
    lib_database::inc_potions_qty(def_potions::get(last).database_name);
    engine::scenes::set_variable("finish_potion", def_potions::get(last).image_name());
    // The variable is set once, yet the second visit must open at the same potion.
    for (int visits = 0; visits < 2; ++visits) {
        visit();
        EXPECT_TRUE(is_in_sight(last)) << "it was brewed last";
    }
    // It was added twice, so taking 2 leaves none. The shelf must then forget the last brew and
    // open at the first potion in stock.
    lib_database::inc_potions_qty(def_potions::get(last).database_name, -2);
    visit();
    EXPECT_TRUE(is_in_sight(first)) << "the other is drunk";
}

}  // namespace
