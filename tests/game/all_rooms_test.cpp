// Every room of the game as designers laid it out.
#include <gtest/gtest.h>

#include "engine/display/text.hpp"
#include "game/frame/def_constants.hpp"
#include "game/devtools/driver/driver.hpp"
#include "game/devtools/driver/object_records.hpp"
#include "game/frame/lib_database.hpp"
#include "game/heroes/hero.hpp"
#include "game/items/load.hpp"
#include "game/rooms/edit_button.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/price_bar.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/round_button.hpp"
#include "game/ui/scene_switch.hpp"
#include "tests/game/visiting.hpp"

namespace {

class all_rooms : public visiting {
protected:
    // Leaves the item the way the end of a drag would: off its old parent, on the floor layer,
    // then let go. `at` is in the floor's own coordinates, which is why callers convert screen
    // points with to_local first. let_go decides where the item ends up, so tests read parent_idx
    // and the position only afterwards.
    static void put_down(room_item& thing, engine::point at) {
        room().drag.take_out(thing, false);
        room().layer("floor")->insert(thing);
        // Set after the insert, so that the numbers count from the floor and not from the parent
        // the item came from.
        thing.x = at.x, thing.y = at.y;
        thing.let_go();
    }
};

TEST_F(all_rooms, lie_on_the_first_visit_as_they_were_laid_out) {
    for (const std::string& name : room_layout::rooms()) {
        const room_layout layout = room_layout::of(name);
        enter("scene_" + name);
        room_object& room = *rooms::current()->wrapper()->room();
        for (const item_placement& placement : layout.room_items_def) {
            room_item* item = room.find(placement.name);
            ASSERT_TRUE(item) << name << ": " << placement.name;
            EXPECT_EQ(item->parent_idx, placement.default_parent.idx) << name << ": " << placement.name;
            // Things that can't be moved are checked for their parent only; the position in the
            // layout is held against moveable ones, with one unit of tolerance.
            if (!item->is_moveable) continue;
            EXPECT_NEAR(item->x, placement.x, 1) << name << ": " << placement.name;
            EXPECT_NEAR(item->y, placement.y, 1) << name << ": " << placement.name;
        }
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(all_rooms, load_behind_their_bar) {
    enter("scene_hall");
    std::vector<std::pair<double, double>> told;
    // Listening starts once the hall has been entered, so the list holds the loading of the
    // wardrobe alone, as pairs of time and progress.
    engine::events::listen(*this, "loading_progress", [&](const engine::event& event) {
        told.emplace_back(event.fields["time"], event.fields["progress"]);
    });
    enter("scene_wardrobe");
    // Has to be an ASSERT: front() and back() below are undefined on an empty list.
    ASSERT_GT(told.size(), 7u);
    // Compared exactly, so the expected value must be a float widened to double as well; 0.05f
    // widened is not equal to the double 0.05.
    EXPECT_EQ(told.front(), std::pair(50.0, double(0.05f)));
    EXPECT_EQ(told.back(), std::pair(100.0, 1.0));
    // The projection sorts by progress alone: it may stand still between two events but never fall
    // back.
    EXPECT_TRUE(std::ranges::is_sorted(told, {}, &std::pair<double, double>::second));
}

TEST_F(all_rooms, are_entered_by_the_driver_as_through_a_door) {
    driver commands;
    for (const std::string& name : room_layout::rooms()) {
        EXPECT_EQ(commands.answer("go scene_" + name).find("error"), std::string::npos) << name;
        EXPECT_EQ(engine::scenes::current(), "scene_" + name);
        // Nothing is run between the answer and this check, so the driver may only answer when the
        // change of scene is complete.
        EXPECT_FALSE(is_scene_changing());
    }
    EXPECT_NE(commands.answer("go scene_nowhere").find("error"), std::string::npos);
}

// Sweeps the moment of interruption over the first 700 ms of a change of scene, one step of the
// game at a time, and each time turns back to the wardrobe while the gym may still be under
// construction.
TEST_F(all_rooms, give_way_to_another_at_every_moment_of_being_built) {
    enter("scene_wardrobe");
    constexpr double just_before = 0.003;  // the next step of building, in the same step of the game
    for (double after = just_before; after < 700; after += engine::step_ms) {
        lib_ui::gotoScene_with_loading("scene_gym");
        // Started after the change to the gym, so that `after` counts from its beginning.
        engine::start_timer(engine::stage(), after, [] { lib_ui::gotoScene_with_loading("scene_wardrobe"); });
        // Goes on only 50 ms past the turn back. The next round therefore doesn't wait for a
        // finished wardrobe, and interrupted changes follow closely on one another.
        run(after + 50);
    }
    // Gives the last change time to finish before the outcome is judged.
    run(2000);
    EXPECT_EQ(engine::scenes::current(), "scene_wardrobe");
    EXPECT_EQ(errors, std::vector<std::string>());
}

// What the bar of an open edit button says: a price, or "owned".
std::string offer(const edit_button& button) {
    // Two different things are called "price": the bar within the button, and the text within that
    // bar. The bar is dereferenced unchecked, so the button must be open already.
    const auto& bar = *button.item<price_bar>("price");
    // The coin decides, not the text: while it is hidden the look counts as owned, whatever the
    // text still holds.
    return bar.item("coin")->visible ? bar.item<engine::text>("price")->content() : "owned";
}

// In each room, steps every item through all its looks, buys each with exactly its price, and ends
// on a look other than the first. Then leaves the room and returns, to see that the choices were
// kept.
TEST_F(all_rooms, sell_every_look_of_their_things) {
    for (const std::string& name : room_layout::rooms()) {
        enter("scene_" + name);
        decorate(true);
        // The look that each item, followers included, must show when the room is entered again.
        std::map<std::string, int> chosen;
        for (const auto& [item, link] : def_shop_item_links::room(name)) {
            // An item linked to another has no choice of its own here; its expected look is
            // recorded with the item it follows.
            if (!link.linked_to.empty()) continue;
            SCOPED_TRACE(name + ": " + item);
            const auto& looks = def_shop_items::list(link.def, link.item_id);
            ASSERT_GT(looks.size(), 1u);
            // An item without a definition of its own is looked up under the name of the room.
            const auto& kinds = item_definitions::of(thing(item).params.def.empty() ? name : thing(item).params.def);
            // The shop and the drawings must agree in number, because a look's id is used below as
            // an index into the shop's list.
            EXPECT_EQ(kinds.variants(thing(item).id), int(looks.size()));
            auto* button = room().item<edit_button>("edit_" + item);
            ASSERT_TRUE(button);
            button->activate(true);
            const int first = thing(item).current_id;
            // The test is at the end because the condition would fail at once. With three looks
            // and the first being 1, the body sees 2, 3 and 1, then stops, so the look shown at
            // the start is tried as well.
            do {
                button->change_item(1);
                const int look = chosen[item] = thing(item).current_id;
                // Ids of looks start at 1 and the list at 0, so look 1 is element 0. at() throws
                // on an id outside the list.
                const auto& sold = looks.at(look - 1);
                // Must be asked before choose(), which makes the look owned.
                const bool owned = sold.price == 0 || lib_database::is_item_owned(link.def, link.item_id, look);
                EXPECT_EQ(offer(*button), owned ? "owned" : std::to_string(sold.price));
                // Exactly enough for this look. At a price of 30, a look not yet owned leaves 0
                // coins, while one already owned leaves all 30, which shows that nothing is paid
                // twice.
                lib_database::set_stats_data("coins", sold.price);
                button->choose();
                EXPECT_EQ(offer(*button), "owned");
                EXPECT_EQ(lib_database::coins(), owned ? sold.price : 0);
            } while (thing(item).current_id != first);
            // One step back from the first look, so that the final choice differs from the one the
            // item began with. The loop has already made it owned, so no coins are needed.
            button->change_item(-1);
            button->choose();
            // Followers are expected to have taken the same id as the item they are linked to.
            for (const std::string& follower : link.linked) chosen[follower] = thing(item).current_id;
            chosen[item] = thing(item).current_id;
        }
        decorate(false);
        // The room has to be left for another one before it is entered again; the hall itself
        // takes the detour through the wardrobe.
        enter(name == "hall" ? "scene_wardrobe" : "scene_hall");
        enter("scene_" + name);
        for (const auto& [item, look] : chosen) EXPECT_EQ(thing(item).current_id, look) << name << ": " << item;
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(all_rooms, are_played_in_as_soon_as_decorating_ends) {
    enter("scene_classroom");
    room_item* toy = nullptr;
    // There is no break, so the last fitting item wins: one that lies directly on the floor and
    // isn't a hero.
    for (room_item* each : room().moveable_objects.all())
        if (each->parent()->name == "floor" && !each->as_hero()) toy = each;
    ASSERT_TRUE(toy);
    // Both points are taken before decorating starts, since the toy is hidden during it and could
    // not be looked for then.
    const engine::point at = see(*toy), edit = lib_interface::interface->button("edit_button").to_content({});
    tap(edit), run(500);
    EXPECT_FALSE(toy->shown());
    // Only 50 ms pass between the tap that ends decorating and the finger on the toy; by then it
    // must react again.
    tap(edit), run(50);
    // The finger is not lifted, as focus is checked while the toy is held.
    finger(engine::touch_phase::began, at);
    EXPECT_TRUE(toy->is_focus);
}

// Whose wish is a seat sits on it, and isn't put down beside it.
TEST_F(all_rooms, have_the_seats_that_heroes_wish_for) {
    // From the name of a wish to the parent its hero must have on arrival. Wishes that are not
    // listed are skipped.
    const std::map<std::string, std::string> seats = {
        {"toilet", "toilet"}, {"tv", "chair_2"}, {"fruits", "chair_2"}, {"drawing", "painting_char_container"},
        {"coloring", "chair_1"}, {"geometry", "pillow_1"}, {"piano", "piano"}, {"makeup", "makeup_chair"},
        {"changing_tube", "changing_tube"}, {"seesaw", "seesaw_seat_left"}, {"slide", "slide"}, {"pony", "pony"},
        {"gym", "playground_spot2"}};
    // Taken by value, because the id of the character is overwritten in each wish.
    for (engine::json wish : engine::files::data("data/heroes/wishes.json")) {
        const auto seat = seats.find(wish["name"]);
        if (seat == seats.end()) continue;
        wish["character_id"] = 2;
        enter("scene_wardrobe");
        // Set after the wardrobe is entered and before the wished scene is, so that it is the
        // latter that finds the wish.
        engine::scenes::set_variable("wish_def", wish);
        enter(wish["scene"]);
        EXPECT_EQ(thing("character_2").parent_idx, seat->second) << seat->first;
    }
}

// … and nobody hides what he came for, or a button beside it.
TEST_F(all_rooms, show_heroes_what_they_wish_for) {
    const std::map<std::string, std::string> things = {
        {"camera", "camera"}, {"weights", "balance_scale_left"}, {"salt", "salt_2"}, {"hat", "slider_hats"},
        {"dress", "slider_dresses"}, {"glasses", "slider_glasses"}, {"trumpet", "trumpet"}, {"watering", "watering_can"}};
    std::string scene;
    for (const engine::json& wish : engine::files::data("data/heroes/wishes.json")) {
        const std::string name = wish["name"], there = wish["scene"];
        const engine::point at{wish["x"], wish["y"]};
        // exchange stores the new scene and returns the previous one, so successive wishes in the
        // same scene share one visit. The first always visits, as `scene` starts empty. substr(6)
        // cuts "scene_" off: "scene_gym" becomes "gym".
        if (std::exchange(scene, there) != there) visit_with_hero(there.substr(6), at);
        const room_item& hero = thing("character_1");
        put_down(thing("character_1"), at);
        // Hidden means that the hero's box covers more than a quarter of the wanted one. Of a box
        // of 40 by 40, an overlap of 20 by 20 is exactly a quarter and still passes; 21 by 20
        // doesn't.
        auto hides = [&](const engine::display_object& wanted) {
            const engine::box he = hero.content_bounds(), it = wanted.content_bounds();
            const float across = std::min(he.x_max, it.x_max) - std::max(he.x_min, it.x_min);
            const float down = std::min(he.y_max, it.y_max) - std::max(he.y_min, it.y_min);
            // Both overlaps are tested for being positive, since two negative ones, of boxes apart
            // in both directions, would multiply to a positive area.
            return across > 0 && down > 0 && across * down > it.width() * it.height() / 4;
        };
        for (const auto& [idx, item] : room().items_array) {
            // Entries of items_array can be null, and not every item has a button.
            const auto* button = item ? item->item<round_button>("button") : nullptr;
            EXPECT_FALSE(button && hides(*button)) << name << ": " << idx;
        }
        const auto found = things.find(name);
        if (found == things.end()) continue;
        const auto* wanted = object_records::first(found->second);
        ASSERT_TRUE(wanted) << found->second;
        EXPECT_FALSE(hides(*wanted)) << name;
    }
}

// One who is held with his middle over a seat sits down, the next on a free one of its kind; the others stand around.
TEST_F(all_rooms, seat_heroes_and_stand_the_others_beside_them) {
    // An empty `another` stands for a seat without a second one of its kind.
    constexpr struct {
        const char *room, *seat, *another;
    } seats[] = {{"wardrobe", "stool", ""},
                 {"artroom", "painting_char_container", ""},
                 {"classroom", "pillow_2", ""},
                 {"chemistryroom", "chair_1", "chair_2"},
                 {"hall", "bench_seat_left", "bench_seat_right"},
                 {"gym", "seesaw_seat_left", "seesaw_seat_right"},
                 {"gym", "bench_seat_left", "bench_seat_right"}};
    for (const auto& [name, seat, another] : seats) {
        visit_with_hero(name, {300, 120});
        see(thing(seat));
        const float surface = thing(seat).control_data.insert_bounds->char_y;
        // A point 55 below the sitting surface, reckoned in the seat's own coordinates and then
        // taken over the screen's into the floor's.
        const engine::point feet = room().layer("floor")->to_local(thing(seat).to_content({0, surface + 55}));
        std::vector<hero_item*> heroes = {thing("character_1").as_hero()}, stand;
        // The order matters below: heroes[0] is the visitor and heroes[1] is character 2, who
        // comes second to the seat.
        for (int id : {2, 5, 4, 3, 6}) heroes.push_back(room().heroes.add_character(id, 300, 120));
        for (hero_item* hero : heroes) {
            hero->in_inventory = false;
            // All six are let go at the very same point, one after the other, so each finds the
            // places of those before him taken.
            put_down(*hero, feet);
            // An empty parent_idx means that he stands on the floor itself.
            if (hero->parent_idx.empty()) stand.push_back(hero);
        }
        EXPECT_EQ(heroes[0]->parent_idx, seat);
        EXPECT_EQ(heroes[1]->parent_idx, another) << seat;
        // Of six heroes four remain standing where there are two seats, and five where there is
        // one.
        EXPECT_EQ(stand.size(), *another ? 4u : 5u) << seat;
        for (hero_item* one : stand)
            for (hero_item* other : stand) {
                const engine::point a = one->to_content({}), b = other->to_content({});
                // The distance is the sum of both offsets: 30 across and 15 down make 45 and pass,
                // 25 and 10 make 35 and fail. A hero compared with himself is let through.
                EXPECT_TRUE(one == other || std::abs(a.x - b.x) + std::abs(a.y - b.y) > 40) << seat;
            }
    }
}

TEST_F(all_rooms, have_heroes_in_one_tub_side_by_side_and_the_newest_in_front) {
    // `apart` is the least distance between neighbours, and differs between the two tubs.
    for (auto [name, tub, apart] :
         {std::tuple("chemistryroom", "left_container", 50), {"cafeteria", "bathroom_container", 20}}) {
        enter("scene_" + std::string(name));
        const engine::point middle = see(thing(tub));
        std::vector<hero_item*> heroes;
        for (int id : {1, 2, 3}) {
            const engine::point floor = room().layer("floor")->to_local({middle.x + 120, 300});
            hero_item& hero = *heroes.emplace_back(&invite(id, floor.x, floor.y));
            run(500);
            const engine::point belly = hero.content_bounds().centre();
            // Lifted with a real finger, not put_down: a short pull upwards, a pause, then
            // straight over to the middle of the tub, where he is let go.
            finger(engine::touch_phase::began, belly);
            finger(engine::touch_phase::moved, {belly.x, belly.y - 20});
            run(250);
            finger(engine::touch_phase::moved, middle);
            finger(engine::touch_phase::ended, middle);
            run(3000);
            ASSERT_EQ(hero.parent_idx, tub);
            // The last child is the one drawn in front, so each newcomer must be at the end when
            // he arrives.
            EXPECT_EQ(hero.parent()->children().back().get(), &hero);
        }
        come_back();
        std::vector<float> row;
        // Looked up by name again after come_back, not through the pointers collected above.
        for (auto hero : {"character_1", "character_2", "character_3"}) row.push_back(thing(hero).x);
        // Who sits where is left open; sorting makes neighbours in the list neighbours in the tub.
        // Places at 10, 35 and 60 are 25 apart, which satisfies 20 but not 50.
        std::ranges::sort(row);
        for (std::size_t i = 1; i < row.size(); ++i) EXPECT_GE(row[i] - row[i - 1], apart) << tub;
    }
}

TEST_F(all_rooms, show_what_is_let_go_before_furniture) {
    constexpr struct {
        const char *room, *thing, *furniture;
        engine::point off;  // of its foot from the middle of the furniture's
    } cases[] = {{"hall", "rubber_duck", "tv_bench", {-50, -18}},
                 {"gym", "bucket", "bench", {0, -60}},
                 {"classroom", "chalk", "pillow_2", {0, -15}},
                 {"classroom", "pet_food", "school_desk_2", {0, -47}},
                 {"cafeteria", "food_banana", "chair_5", {0, -58}}};
    for (const auto& c : cases) {
        enter("scene_" + std::string(c.room));
        room_item &lies = thing(c.thing), &furniture = thing(c.furniture);
        const engine::point foot = furniture.to_content({});
        // Each offset has a negative y, so the thing is let go with its foot higher up than the
        // furniture's, that is behind it. With the furniture's foot at 250, the duck is let go at
        // 232 and must come to lie at 250 or lower.
        put_down(lies, room().layer("floor")->to_local({foot.x + c.off.x, foot.y + c.off.y}));
        EXPECT_EQ(lies.parent_idx, "") << c.thing;
        EXPECT_GE(lies.to_content({}).y, foot.y) << c.thing << " lies behind " << c.furniture;
    }
}

// Some furniture stands so far in front that nobody could stand before it.
TEST_F(all_rooms, keep_a_hero_where_he_is_held_also_at_the_edge_of_the_screen) {
    for (auto [name, furniture] : {std::pair("biologyroom", "terrarium_desk"), {"gym", "mole"}, {"classroom", "school_desk_1"}}) {
        visit_with_hero(name, {300, 120});
        room_item& hero = thing("character_1");
        const engine::point middle = see(thing(furniture));
        // Tried left of, on and right of the middle of the furniture; he may be moved sideways by
        // 45 at most.
        for (float aside : {-30, 0, 30}) {
            put_down(hero, room().layer("floor")->to_local({middle.x + aside, 306}));
            EXPECT_NEAR(hero.to_content({}).x, middle.x + aside, 45) << furniture;
        }
    }
}

// One whom a potion has made small is half as high as what hides the others' legs.
TEST_F(all_rooms, leave_half_of_a_baby_in_view) {
    constexpr float half_a_baby = 33;
    for (auto [name, hides] : {std::pair("hall", "shreder"),
                               {"hall", "bench"},
                               {"chemistryroom", "basket_ingredients"},
                               {"cafeteria", "bar_front"},
                               {"gym", "vegetable_basket"}}) {
        visit_with_hero(name, {300, 120});
        room_item& baby = thing("character_1");
        baby.as_hero()->character.set_potion("potion_baby");
        // Lets the shrinking finish before anything is measured.
        run(5000);
        see(thing(hides));
        const engine::box cover = thing(hides).bounds_without_shadow();
        // Feet at 5, 15, 25, 35 and 45 above the lower edge of what hides him.
        for (float above = 5; above < 50; above += 10) {
            put_down(baby, room().layer("floor")->to_local({cover.centre().x, cover.y_max - above}));
            const float feet = baby.to_content({}).y;
            // Three outcomes are fine: something took him in, he stands in front, or he stands so
            // far back that his upper half looks over the top. For a cover from 200 to 280, feet
            // below 270 or above 233 pass, while 250 fails.
            EXPECT_TRUE(!baby.parent_idx.empty() || feet > cover.y_max - 10 || feet < cover.y_min + half_a_baby)
                << hides << " " << above;
        }
    }
}

TEST_F(all_rooms, keep_in_sight_whom_a_potion_shrinks) {
    visit_with_hero("chemistryroom", {300, 120});
    // Looks him up at each use, as the scene is left and entered again on the way.
    const auto hero = []() -> hero_item& { return *thing("character_1").as_hero(); };
    const room_item& basket = thing("basket_ingredients");
    put_down(hero(), {basket.x, basket.y - 15});
    // The premise of the check that follows: at full size he may stay behind the basket. Once
    // small he must have come before it, which is a greater y.
    ASSERT_LT(hero().y, basket.y);
    hero().character.set_potion("potion_baby");
    run(2000);
    EXPECT_GT(hero().y, basket.y);

    hero().character.set_potion("potion_clean");
    put_down(hero(), room().layer("floor")->to_local(see(thing("left_container"))));
    ASSERT_EQ(hero().parent_idx, "left_container");
    run(100);
    const float grown = hero().y;
    hero().character.set_potion("potion_baby");
    // Read with no time run in between, so the change of seat height must come at once with the
    // potion.
    const float small = hero().y;
    EXPECT_LT(small, grown - 20);
    come_back();
    EXPECT_NEAR(hero().y, small, 1);
    enter("scene_hall");
    // The duration is in seconds and run takes milliseconds. It passes in another room, so the
    // effect must also end while he is out of sight.
    run(1000.0 * def_constants.potion_effect_duration);
    enter("scene_chemistryroom");
    EXPECT_NEAR(hero().y, grown, 1);
}

TEST_F(all_rooms, let_friends_talk_who_sit_side_by_side) {
    for (const auto& [name, seat] : {std::pair{"chemistryroom", "chair_1"}, {"gym", "bench_seat_left"}}) {
        visit_with_hero(name, {300, 120});
        ASSERT_TRUE(thing(seat).insert_item(thing("character_1")));
        ASSERT_TRUE(thing(thing(seat).other_chair).insert_item(invite(5, 400, 120)));
        // A reference, so that the loop below sees the value change; a copy would stay at none.
        const auto& talks = hero::of(thing("character_1").as_hero())->behaviour.talks;
        // Waits up to a minute of game time in steps of a second, and stops as soon as a talk
        // begins.
        for (int second = 0; second < 60 && talks == hero_behaviour::chat::none; ++second) run(1000);
        EXPECT_NE(talks, hero_behaviour::chat::none) << name;
    }
}

TEST_F(all_rooms, seat_a_hero_whose_middle_is_held_over_theirs) {
    constexpr float half_a_hero = 68, lowest = 309;  // a finger holds no feet below that
    const std::pair<const char*, const char*> seats[] = {{"gym", "pony"},
                                                         {"gym", "slide"},
                                                         {"gym", "bench_seat_right"},
                                                         {"gym", "playground_spot2"},
                                                         {"gym", "seesaw_seat_left"},
                                                         {"wardrobe", "stool"},
                                                         {"cafeteria", "bathroom_container"},
                                                         {"chemistryroom", "left_container"}};
    for (auto [name, seat] : seats) {
        visit_with_hero(name, {300, 120});
        hero_item& hero = *thing("character_1").as_hero();
        const engine::point middle = see(thing(seat));
        // The feet hang 68 below the middle that is held over the seat, but no lower than 309. A
        // seat at 200 gives 268; one at 260 would give 328 and is cut to 309.
        put_down(hero, room().layer("floor")->to_local({middle.x, std::min(middle.y + half_a_hero, lowest)}));
        EXPECT_EQ(hero.parent_idx, seat);
    }
}

TEST_F(all_rooms, let_what_holds_things_be_lifted_by_its_front) {
    // The gym has to stay last, because the check after the loop goes on with its basket and what
    // lies in it.
    for (auto [scene, name] : {std::pair("scene_cafeteria", "cup"), {"scene_artroom", "brush_cup"}, {"scene_gym", "vegetable_basket"}}) {
        enter(scene);
        room_item& box = thing(name);
        if (box.is_empty()) {
            // Dropped from just above, the berry must fall into the box, so that each box is
            // lifted with something in it.
            EXPECT_EQ(add("blueberry", box.x, box.y - 20).parent_idx, name);
        }
        see(box);
        const engine::box front = box.part("front").content_bounds();
        // Close to the lower edge of the front, where the finger should meet the box and not its
        // contents.
        const engine::point grip{front.centre().x, front.y_max - 8};
        finger(engine::touch_phase::began, grip);
        finger(engine::touch_phase::moved, {grip.x, grip.y - 8});
        EXPECT_TRUE(box.is_focus) << name;
        finger(engine::touch_phase::ended, grip);
        run(1000);
    }
    room_item* berry = nullptr;            // small, but its upper half looks out
    for (const auto& [name, held] : thing("vegetable_basket").items)
        if (auto* item = dynamic_cast<room_item*>(held.get())) berry = item;
    ASSERT_TRUE(berry);
    const engine::box drawn = berry->bounds_without_shadow();
    // A third of the way down from the berry's top: drawn from 10 to 40, it is touched at 20.
    // There the berry must win over the basket that holds it.
    finger(engine::touch_phase::began, {drawn.centre().x, drawn.y_min + drawn.height() / 3});
    EXPECT_TRUE(berry->is_focus);
}

TEST_F(all_rooms, let_heroes_be_carried_into_every_other) {
    enter("scene_hall");
    for (const auto& [name, item] : room().items_array) {
        const auto* way = item ? item->item<round_button>("button") : nullptr;
        if (!way || !way->params.scene.starts_with("scene_")) continue;
        const auto& rooms = room_layout::rooms();
        // A button may also lead to a scene that isn't a room of the layout; heroes can't be
        // carried there, and the flag must say so.
        const bool leads_on = std::ranges::find(rooms, way->params.scene.substr(6)) != rooms.end();
        EXPECT_EQ(item->is_char_door, leads_on) << name;
    }
    room_item& hero = thing("character_1");
    put_down(hero, {2000, 90});
    // The door is brought into view first, since that can shift where the hero is on the screen,
    // and his centre is read only after it.
    const engine::point door = see(thing("door_back"));
    drag(hero.content_bounds().centre(), door, 600);
    run(4000);
    ASSERT_EQ(engine::scenes::current(), "scene_gym");
    EXPECT_NEAR(thing("character_1").x, 330, 20);  // before the door, through which he came
}

TEST_F(all_rooms, keep_clothes_whole_that_are_pulled_out_in_quick_succession) {
    enter("scene_wardrobe");
    const std::vector pieces = {"dress_2", "dress_7"};
    // Asks for the record anew each time, so that the piece is measured as it is at that moment.
    const auto hung = [](const char* piece) { return object_records::first(piece)->content_bounds(); };
    std::map<std::string, float> heights;
    for (const char* piece : pieces) heights[piece] = hung(piece).height();
    // The two dresses are pulled in turn, twice over, without a pause for either to settle before
    // the next pull.
    for (int pull = 0; pull < 2; ++pull)
        for (const char* piece : pieces) {
            const engine::point at = hung(piece).centre();
            drag(at, {at.x, at.y + 20}, 50);
        }
    run(1000);
    for (const char* piece : pieces) EXPECT_NEAR(hung(piece).height(), heights[piece], 0.1f) << piece;
}

TEST_F(all_rooms, dress_heroes_in_what_is_pulled_to_them_at_any_angle) {
    constexpr engine::point beside_the_racks{400, 83}, before_the_hats{300, 110};
    for (auto [id, place] : {std::pair(1, beside_the_racks), {2, before_the_hats}}) {
        visit_with_hero("wardrobe", place, id);
        hero_character& hero = thing("character_" + std::to_string(id)).as_hero()->character;
        see(thing("clothes"));
        const engine::box drawn = hero.content_bounds();
        // The points for dress and hat are measured from the lower and upper edge of the hero as
        // drawn, after the racks have come into view.
        const engine::point belly{drawn.centre().x, drawn.y_max - 30}, head{drawn.centre().x, drawn.y_min + 25};
        drag(object_records::first("dress_2")->content_bounds().centre(), belly, 1500);
        EXPECT_EQ(hero.current_dress, 2);
        drag(object_records::first("hat_4")->content_bounds().centre(), head, 1500);
        EXPECT_EQ(hero.current_hat, 4) << id;
        run(1000);
        const engine::point along = object_records::first("dress_3")->content_bounds().centre();
        // Mostly sideways, 60 across and 15 down: this must push the row of clothes along and not
        // pull the dress out, so the hero keeps dress 2.
        drag(along, {along.x - 60, along.y + 15}, 1500);
        EXPECT_LT(object_records::first("dress_3")->content_bounds().centre().x, along.x - 45);
        EXPECT_EQ(hero.current_dress, 2);
    }
}

// What moves to the side keeps a stroke there; what is pulled or lifted hears its end, wherever the finger is by then.
TEST_F(all_rooms, have_things_that_move_as_they_invite_to) {
    constexpr engine::point aside{70, 0}, up{0, -90}, down{0, 90};
    const struct {
        const char *room, *thing, *part;
        engine::point way;
    } rows[] = {
        {"hall", "bell", "clapper", down}, {"hall", "wall_painting", "", aside}, {"hall", "copier", "top_closed", up},
        {"classroom", "balloon", "", down}, {"classroom", "abacus", "", aside}, {"artroom", "clouds", "cloud1", down},
        {"musicroom", "harp", "", aside}, {"musicroom", "portrait", "", aside}, {"musicroom", "case_2", "", up},
        {"musicroom", "curtain_left", "curtain_touch", aside}, {"biologyroom", "window", "curtain_l_touch", aside},
        {"cafeteria", "sink", "", up}, {"cafeteria", "bin", "lid2_closed", up}};
    for (const auto& [name, idx, part, way] : rows) {
        enter(std::string("scene_") + name);
        room_item& item = thing(idx);
        // Starts from the shut state, so that the listed parts are there to be touched.
        item.open(false, true);
        int ends = 0;
        item.on_touch = [&](const item_event& event) { ends += event.ended(); };
        const engine::point at = see(*part ? item.part(part) : item);
        // Read after see, which may itself scroll the room; from here on the stroke must not move
        // the background at all.
        const float scrolled = rooms::current()->wrapper()->back().x;
        run(400), drag(at, {at.x + way.x, at.y + way.y});
        // Exactly one end: none would mean it was lost when the finger left the thing, two that it
        // was told twice.
        EXPECT_EQ(ends, 1) << idx;
        EXPECT_EQ(rooms::current()->wrapper()->back().x, scrolled) << idx;
    }
}

TEST_F(all_rooms, leave_what_is_only_tapped_where_it_lies) {
    constexpr std::pair<const char*, const char*> things[] = {
        {"scene_musicroom", "guitar"}, {"scene_hall", "umbrella"}, {"scene_hall", "football"}, {"scene_classroom", "sponge"}};
    for (auto [scene, name] : things) {
        enter(scene);
        room_item& item = thing(name);
        drag(see(item), {240, 310});       // as low as it goes; the sponge before a desk
        run(1500);
        const engine::box before = item.bounds_without_shadow();
        EXPECT_LT(before.y_max, engine::content_height) << name;
        // Each tap aims at where the thing is now. The tolerance of 1 below covers all four
        // together, so a small shift at each tap would add up and show.
        for (int taps = 0; taps < 4; ++taps) tap(item.bounds_without_shadow().centre()), run(1500);
        const engine::box after = item.bounds_without_shadow();
        EXPECT_NEAR(after.x_min, before.x_min, 1) << name;
        EXPECT_NEAR(after.y_max, before.y_max, 1) << name;
    }
}

TEST_F(all_rooms, let_fall_beside_its_container_what_is_still_seen_in_there) {
    enter("scene_musicroom");
    room_item &violin = thing("violin"), &chest = thing("case_2");
    chest.open(true, true);
    see(chest);
    chest.layer("inside")->insert(violin);
    // Counted from the inside layer of the chest, into which the violin was put directly, without
    // a drag.
    violin.x = violin.y = -20;
    const engine::point in_there = violin.to_content({});
    // Let go 40 lower on the screen than it was drawn in the chest. It must keep its place across
    // and come to rest at just that height.
    room().drop_item(violin, in_there.y + 40);
    run(1500);
    EXPECT_NEAR(violin.to_content({}).x, in_there.x, 1);
    EXPECT_NEAR(violin.to_content({}).y, in_there.y + 40, 1);
}

}  // namespace
