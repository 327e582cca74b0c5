// The food of the cafeteria: taken, piled up, eaten, thrown away, and found again.
#include <gtest/gtest.h>

#include "game/frame/heading.hpp"
#include "game/frame/lib_database.hpp"
#include "game/items/cafeteria/food.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/mouth_of.hpp"
#include "tests/game/visiting.hpp"

using namespace cafeteria;

namespace {

// The helpers work through the finger, as a child would. Those that wait leave the room at rest,
// while feed() returns at once, so that a test can look into the middle of a meal.
class cafeteria : public visiting {
protected:
    cafeteria() {
        visit_with_hero("cafeteria", {560, 60});
        run(1000);                         // the last pieces fall onto the bars
    }
    // What of it lies in its heap on the bar.
    static std::vector<engine::display_object*> shown(std::string_view bar, std::string_view food) {
        std::vector<engine::display_object*> pieces;
        for (const auto& child : thing(bar).children())
            if (const auto* heap = dynamic_cast<const engine::group*>(child.get()))
                for (const auto& piece : heap->children())
                    if (piece->name == food && piece->visible) pieces.push_back(piece.get());
        return pieces;
    }
    // An empty heap ends the test with the name of the food, instead of reading the front of an
    // empty list.
    engine::display_object& piece(std::string_view bar, std::string_view food) {
        if (const auto pieces = shown(bar, food); !pieces.empty()) return *pieces.front();
        throw std::runtime_error("the bar shows no " + std::string(food));
    }
    // Carries a new piece from its bar to where the other thing stands now, and answers it.
    room_item& take(std::string_view bar, std::string_view food, engine::point to) {
        // A copy of the whole list, kept to find the new item by its name, since the bar chooses
        // that name itself.
        const auto before = room().items_array;
        const engine::point from = piece(bar, food).content_bounds().centre();
        finger(engine::touch_phase::began, from);
        // The piece is drawn out of the heap by 16 in small moves. Only then does the room hold a
        // new item, so the search for it comes after them and before the journey to the target.
        for (float up : {4, 8, 12, 16}) finger(engine::touch_phase::moved, {from.x, from.y - up});
        room_item* made = nullptr;
        for (const auto& [name, item] : room().items_array)
            if (!before.contains(name)) made = item.get();
        finger(engine::touch_phase::moved, to);
        finger(engine::touch_phase::ended, to);
        run(1200);
        // Reported only after the finger has been lifted, so that no touch is left open.
        if (!made) throw std::runtime_error("the bar gave no " + std::string(food));
        return *made;
    }
    // Carries the food in ten equal steps to the mouth and lets go there. It does not wait; the
    // caller runs the time it needs.
    void feed(room_item& hero, room_item& food) {
        const auto& mouth = hero.as_hero()->character.mouth_pos;
        const engine::point from = food.content_bounds().centre(), to = hero.to_content(mouth);
        finger(engine::touch_phase::began, from);
        for (int i = 1; i <= 10; ++i) {
            const float part = float(i) / 10;
            finger(engine::touch_phase::moved, {from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part});
        }
        finger(engine::touch_phase::ended, to);
    }
};

TEST_F(cafeteria, sandwiches_are_made_on_the_counter_among_the_dishes) {
    see(thing("bar_front"));
    room_item& bread = take("bar_left", "food_bread", thing("bar_front").to_content({100, -50}));
    ASSERT_EQ(bread.parent_idx, "bar_top");
    // The bread has parts of its own before the first filling, so the count goes on from there.
    std::size_t lie_on_it = bread.items.size();
    float top = -14;                       // where the middle of the next filling would lie
    // Let go exactly on the place and up to 8 beside it in all four directions. The place rises by
    // 8 with each slice: -14, -22, -30, -38 and -46.
    for (const engine::point off : {engine::point{0, 0}, {0, 8}, {0, -8}, {8, 0}, {-8, 0}}) {
        take("bar_front", "food_meat_1", bread.to_content({off.x, top + off.y}));
        EXPECT_EQ(bread.items.size(), ++lie_on_it) << "let go " << off.x << ", " << off.y << " beside it";
        top -= 8;
    }
}

TEST_F(cafeteria, a_sandwich_grows_before_whoever_looks_on) {
    see(thing("bar_front"));
    room_item& bread = take("bar_left", "food_bread", thing("bar_front").to_content({100, -50}));
    // He gets the same x as the bread, so that the slices are let go where he could be meant as
    // well.
    invite(2, room().to_local(bread.to_content({})).x, 95);
    room().reorder_items();                // he stands behind the counter
    const std::size_t alone = bread.items.size();
    for (std::size_t slices = 1; slices <= 9; ++slices) {
        // From -14 for the first slice up to -78 for the ninth, so the pile grows higher in front
        // of him. Each slice has to go to the bread.
        take("bar_front", "food_meat_1", bread.to_content({0, -6 - 8 * float(slices)}));
        EXPECT_EQ(bread.items.size(), alone + slices);
    }
}

TEST_F(cafeteria, who_stands_behind_a_plate_is_fed_over_it) {
    for (const char* plate : {"plate_2", "plate_3"}) {
        see(thing(plate));
        const engine::point face = room().to_local(thing(plate).content_bounds().centre());
        // His x is the middle of the plate, and his y is 65 less than that of what the plate
        // stands on, which puts him behind it.
        hero_item& hero = invite(3, face.x, room().to_local(thing(plate).parent_obj->to_content({})).y - 65);
        room().reorder_items();
        room_item& food = add("food_tomato", face.x + 120, 170);
        run(1000);
        // The food is let go at his mouth with the plate in front of him, and he must get it
        // rather than the plate.
        feed(hero, food);
        EXPECT_TRUE(food.is_eaten) << plate;
        // Gives him time to finish before the next plate is tried.
        run(4000);
    }
}

TEST_F(cafeteria, a_half_built_sandwich_stands_as_it_stood) {
    see(thing("bar_front"));
    const engine::point free_floor = thing("bar_front").to_content({200, -150});
    room_item& bread = take("bar_left", "food_bread", free_floor);
    const std::string name = bread.idx;
    // All three are let go at the same height, 30 above the bread; the sandwich itself has to put
    // them one upon the other.
    for (auto filling : {"food_meat_1", "food_cheese_slice", "food_egg"})
        take("bar_front", filling, bread.to_content({0, -30}));
    EXPECT_EQ(bread.items.size(), 5u) << "its picture, its shadow and three fillings";

    // Positions are kept by name, since the items are made anew when the room is entered again.
    std::map<std::string, engine::point> places;
    for (const auto& [idx, part] : bread.items) places[idx] = {part->x, part->y};
    const float height = bread.saved_param("last_item_y", 0.0f);
    // Each filling raises the pile by 8, so three of them give about -24.
    EXPECT_NEAR(height, -24, 3);

    come_back();
    room_item& again = thing(name);
    // Stops here if a part is missing, because the loop below reads each one by its name.
    ASSERT_EQ(again.items.size(), places.size());
    for (const auto& [idx, place] : places) {
        EXPECT_NEAR(again.item(idx)->x, place.x, 0.2f) << idx;
        EXPECT_NEAR(again.item(idx)->y, place.y, 0.2f) << idx;
    }
    see(thing("bar_front"));
    take("bar_front", "food_meat_2", again.to_content({0, -40}));
    // The pile goes on from the height it had: -24 becomes about -32. Had the height been lost,
    // the slice would lie down in the bread.
    EXPECT_NEAR(again.saved_param("last_item_y", 0.0f), height - 8, 2);

    feed(thing("character_1"), again);
    run(300);
    come_back();                           // while it is still being eaten
    // The fillings are looked for one by one, since they must not come back as loose food when the
    // bread is gone.
    for (const auto& [idx, place] : places) EXPECT_EQ(room().find(idx), nullptr) << idx;
    EXPECT_EQ(room().find(name), nullptr);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria, the_bar_refills_when_it_may_and_not_before) {
    see(thing("bar_left"));
    auto slices_left = [] { return shown("bar_left", "food_bread").size(); };
    EXPECT_EQ(slices_left(), 4);
    std::vector<room_item*> slices;
    // Slices that did not come from the bar count as well: these six and the one taken below make
    // seven.
    for (int i = 0; i < 6; ++i) slices.push_back(&add("food_bread", 900 + 60 * float(i), 60));
    take("bar_left", "food_bread", thing("bar_front").to_content({240, -170}));
    EXPECT_EQ(get_food_counter(thing("bar_left"), "food_bread"), 7);
    // Seven in the room and three on the bar are ten, so the gap stays open. With one slice
    // destroyed, six and four make ten again and the bar may refill.
    EXPECT_EQ(slices_left(), 3) << "ten are the most";
    room().destroy_and_remove_item(*slices.back());
    run(1000);
    EXPECT_EQ(slices_left(), 4);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria, what_is_put_back_at_once_was_never_taken) {
    see(thing("bar_front"));
    const engine::point cheese = piece("bar_front", "food_cheese_slice").content_bounds().centre();
    // Let go exactly where it was picked up. What take() answers is not used, as the piece counts
    // as never taken.
    take("bar_front", "food_cheese_slice", cheese);
    EXPECT_EQ(get_food_counter(thing("bar_front"), "food_cheese_slice"), 0);
    EXPECT_TRUE(piece("bar_front", "food_cheese_slice").visible);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria, the_frog_shuts_its_mouth_whatever_became_of_what_was_held_over_it) {
    room_item &frog = thing("bar_right_bin"), &apple = add("food_apple", 450, 60), &plate = add("plate_1", 500, 60);
    plate.insert_item(add("food_olive", 640, 60), insert_request{.no_anim = true});
    run(1000);
    see(frog);
    hero_item& hero = *thing("character_1").as_hero();
    // The middle of the area in which the frog catches things, measured in the same coordinates as
    // the finger.
    const engine::point over = frog.measure(*frog.control_data.snap_bounds).box.centre();
    // Two ways to end it: the apple is carried on to the mouth of the hero, the plate is let go
    // over the frog.
    const std::pair<room_item*, engine::point> ends[] = {{&apple, hero.to_content(hero.character.mouth_pos)},
                                                         {&plate, over}};
    const auto hold = [over](const room_item& thing) {
        finger(engine::touch_phase::began, thing.to_content({0, -3}));
        // Comes down from 20 above, so that the thing moves into the area and the frog has a
        // reason to open.
        for (float y : {-20, -1, 0}) finger(engine::touch_phase::moved, {over.x, over.y + y});
    };
    for (auto [thing, end] : ends) {
        // Copied beforehand, because the apple is eaten before the last message needs its name.
        const std::string name = thing->idx;
        hold(*thing);
        EXPECT_EQ(frog.is_opened, true) << name;
        for (auto phase : {engine::touch_phase::moved, engine::touch_phase::ended}) finger(phase, end);
        run(1500);
        EXPECT_EQ(frog.is_opened, false) << name;
    }
    // The plate is still there and its olive is gone, so this time the frog has nothing to open
    // for.
    hold(plate);
    EXPECT_EQ(frog.is_opened, false) << "for an empty plate";
}

TEST_F(cafeteria, a_plate_feeds_all_that_lies_on_it_and_who_eats_can_be_dressed) {
    hero_item& hero = *thing("character_1").as_hero();
    see(hero);
    room_item& plate = add("plate_1", 640, 60);
    std::vector<std::string> food;
    for (auto kind : {"food_bag_chips", "food_apple", "food_lemon"}) {
        room_item& piece = add(kind, 700, 60);
        ASSERT_TRUE(plate.insert_item(piece, insert_request{.no_anim = true}));
        food.push_back(piece.idx);
    }
    const auto& drawn = plate.part("item");
    const engine::point mouth = hero.to_content(hero.character.mouth_pos);
    // The drawing has its origin in the middle, so half its height upwards is the upper rim. The
    // next line moves the plate by what is missing: a mouth at 300 and a rim at 340 shift it by
    // -40.
    const engine::point rim = drawn.to_content({0, -drawn.height() / 2});
    plate.x += mouth.x - rim.x, plate.y += mouth.y - rim.y;
    // The touch is handed straight to the plate, without a finger, so the plate stays at the mouth
    // where it was just put.
    for (auto phase : {engine::touch_phase::began, engine::touch_phase::moved, engine::touch_phase::ended}) {
        item_event event;
        event.phase = phase;
        plate.on_touch(event);
    }
    // No time has run yet: the food has to leave the plate at the moment it is let go.
    EXPECT_TRUE(plate.layer("inside")->children().empty());
    run(300);
    const engine::box he = hero.content_bounds();
    // A fifth of his height below the top, about where a hat would go. While he eats he can be
    // given a hat there, but his hands take nothing.
    const engine::point hat{he.centre().x, he.y_min + 0.2f * he.height()};
    EXPECT_EQ(room().heroes.point_in_character(hat.x, hat.y, "hat"), &hero);
    EXPECT_EQ(room().heroes.point_in_character_hand(he.centre().x, he.centre().y).hero, nullptr);
    run(4000);
    EXPECT_TRUE(hero.heeds_fingers());
    // Only the apple and the lemon are asked for; the bag leaves its rubbish behind, as the next
    // test shows.
    EXPECT_EQ(room().find(food[1]), nullptr);
    EXPECT_EQ(room().find(food[2]), nullptr);
}

TEST_F(cafeteria, an_eaten_bag_is_rubbish_for_good) {
    room_item& hero = thing("character_1");
    see(hero);
    room_item& bag = add("food_bag_chips", 640, 60);
    const std::string name = bag.idx;
    run(500);
    feed(hero, bag);
    run(400);
    EXPECT_TRUE(bag.is_inside(hero)) << "it hangs at his mouth";
    run(4000);
    // The first round looks at the bag in the same room, the second after a new visit, so the
    // rubbish has to be saved as rubbish.
    for (int visit = 0; visit < 2; ++visit) {
        const room_item& empty = thing(name);
        EXPECT_TRUE(empty.part("trash").visible);
        EXPECT_FALSE(empty.part("closed").visible);
        EXPECT_EQ(empty.properties["kind"], "trash_plastic");
        EXPECT_FALSE(empty.is_food);
        come_back();
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria, food_and_straws_follow_the_mouth_and_paws_the_carton) {
    hero_item& hero = *thing("character_1").as_hero();
    see(hero);
    // Measured anew at each call, because the head moves while he eats.
    auto from_mouth = [&](engine::point at) { return distance(mouth_of(hero.character).to_content({}), at); };
    room_item& apple = add("food_apple", 640, 60);
    run(500);
    feed(hero, apple);
    run(220);
    // Five looks 60 ms apart; the food has to stay within 3 of the mouth at all of them, and not
    // only on average.
    for (int i = 0; i < 5; ++i, run(60)) EXPECT_LT(from_mouth(apple.content_bounds().centre()), 3);
    run(4000);

    room_item& carton = add("food_chocolate_milk_small", 640, 60);
    run(500);
    feed(hero, carton);
    run(400);
    for (int i = 0; i < 5; ++i, run(100)) {
        EXPECT_LT(from_mouth(carton.part("opened").to_content({})), 3);
        const engine::box box = carton.part("bag").content_bounds();
        for (bool front : {false, true}) {
            // The hand is given in the coordinates of the character's layer and has to be turned
            // into those of the box. The front paw belongs at the right side of the carton, the
            // other at the left, halfway up.
            const engine::point paw = hero.character.layer("character")->to_content(*hero.character.hand(front));
            EXPECT_LT(distance(paw, {front ? box.x_max : box.x_min, box.centre().y}), 20) << front;
        }
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria, who_leaves_in_the_middle_of_a_drink_finds_it_in_front_of_him) {
    hero_item& hero = *thing("character_1").as_hero();
    see(hero);
    room_item& carton = add("food_chocolate_milk_small", 640, 60);
    const std::string name = carton.idx;
    run(500);
    feed(hero, carton);
    run(600);
    ASSERT_TRUE(carton.is_inside(hero));
    // The first return puts the interrupted drink down, the second shows that its new place was
    // saved as well.
    for (int visit = 0; visit < 2; ++visit) {
        come_back();
        const room_item &left = thing(name), &drinker = thing("character_1");
        EXPECT_EQ(left.parent(), room().layer("floor"));
        // A larger y means nearer to the viewer, so the carton lies in front of him.
        EXPECT_GT(left.y, drinker.y);
        EXPECT_NEAR(left.x, drinker.x, 40);
        EXPECT_TRUE(*left.is_full) << "nobody empties a fresh box at once";
    }
}

TEST_F(cafeteria, meals_soil_the_table_until_it_is_rubbed) {
    const engine::display_object& crumbs = thing("table_1").part("dirt_1");
    // The first meal gives 0.4 and the following ones 0.3 more, up to 1; the fourth changes
    // nothing any more.
    for (float darker : {0.4f, 0.7f, 1.0f, 1.0f}) {
        thing("table_1").set_dirty("left");
        run(700);
        EXPECT_NEAR(crumbs.alpha, darker, 0.01f);
    }
    // Only the left side was soiled, so the other stain stays invisible.
    EXPECT_EQ(thing("table_1").part("dirt_2").alpha, 0);

    double paid = 0;
    engine::events::listen(*this, "coins_progress",
                           [&](const engine::event& e) { paid += e.fields["progress"].get<double>(); });
    room_item& sponge = add("sponge", thing("table_1").x + 100, 60);
    run(500);
    see(crumbs);
    const engine::point from = sponge.content_bounds().centre(), to = crumbs.to_content({});
    finger(engine::touch_phase::began, from);
    // The sponge swings by one unit, so that each stroke is a movement. Twenty strokes must leave
    // more than 0.3 of the dirt, and sixty more must remove it.
    for (int stroke = 0; stroke < 20; ++stroke)
        finger(engine::touch_phase::moved, {to.x + float(stroke % 2), to.y});
    run(300);
    EXPECT_GT(crumbs.alpha, 0.3f) << "rubbing must go on";
    for (int stroke = 0; stroke < 60; ++stroke)
        finger(engine::touch_phase::moved, {to.x + float(stroke % 2), to.y});
    EXPECT_EQ(crumbs.alpha, 0);
    // The whole cleaning pays 0.01 once, however many strokes it took.
    EXPECT_NEAR(paid, 0.01, 1e-6);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria, a_paid_cake_is_never_lost) {
    // Counts the pieces that can still be eaten; empty entries are skipped.
    auto pieces = [] {
        int n = 0;
        for (const auto& [name, item] : room().items_array)
            n += item && item->id.starts_with("food_cake_") && item->is_food;
        return n;
    };
    EXPECT_EQ(pieces(), 0);
    lib_database::set_stats_data("birthday_cake_paid", true);  // and here the game was killed
    come_back();
    EXPECT_EQ(pieces(), 5);
    // The mark is removed once the cake is there. Without that, the next visit would bring five
    // more pieces.
    EXPECT_TRUE(lib_database::get_stats_data("birthday_cake_paid").is_null());
    come_back();
    EXPECT_EQ(pieces(), 5);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
