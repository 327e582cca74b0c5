#include "engine/touch.hpp"
#include "game/frame/services/popups.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/heroes/hall.hpp"

namespace {

using engine::point;
using engine::touch_phase;

// As a child plays: with a finger.
class play : public hall {
protected:
    static void finger(touch_phase phase, point at) {
        engine::touch::finger(phase, 1, at.x, at.y);
        run(50);
    }
    static point middle(const engine::display_object& object) { return object.content_bounds().centre(); }
    static void carry(point from, point to) {
        finger(touch_phase::began, from);
        for (float part : {0.1f, 0.3f, 0.6f, 1.0f})
            finger(touch_phase::moved, {from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part});
    }
    static void let_go(point at) { finger(touch_phase::ended, at); }
    static void open_shelf() { lib_interface::interface->button("char_button").press(), run(2500); }
    static std::vector<hero_item*> shelf() {
        std::vector<hero_item*> row;
        for (hero_item* hero : room().heroes.character_objects.all())
            if (hero->in_inventory) row.push_back(hero);
        std::ranges::sort(row, {}, [](const hero_item* hero) { return hero->x; });
        return row;
    }
    static bool costs(const hero_item* hero) { return hero->lock.exists(); }
    static hero_item& first_that_costs() {
        const auto row = shelf();
        return **std::ranges::find_if(row, costs);
    }
};

TEST_F(play, he_shows_a_thing_and_puts_it_down) {
    visit([] {
        hero& hero = character(5);
        room_item& mitten = *room().find("mitten");
        const point chest = hero.to_content({0, -45});
        carry(middle(mitten), chest), let_go(chest);
        EXPECT_TRUE(hero.last_hold_item == &mitten);
        EXPECT_FALSE(mitten.visible);
        run(4000);
        EXPECT_FALSE(hero.last_hold_item);
        EXPECT_TRUE(mitten.visible);
        EXPECT_NEAR(middle(mitten).x, middle(item(5)).x, 80);
        EXPECT_EQ(hero.animation_mode, "hall_aquarium_desk");
    });
}

TEST_F(play, what_he_holds_lies_in_front_of_him_at_the_next_visit) {
    for (const float hand : {-25.0f, 20.0f}) {
        visit([hand] {
            const point beside_chair{middle(item(5)).x + 90, 200};
            carry(middle(item(5)), beside_chair), let_go(beside_chair), run(2000);
            room_item& mitten = *room().find("mitten");
            const point at = character(5).to_content({hand, -40});
            carry(middle(mitten), at), let_go(at), run(500);
            ASSERT_TRUE(character(5).last_hold_item == &mitten);
        });
        visit([] {
            ASSERT_FALSE(item(5).parent_obj);
            EXPECT_GT(room().find("mitten")->y, item(5).y);
        });
    }
}

TEST_F(play, he_stands_on_his_feet_again_as_soon_as_he_is_put_down) {
    visit([] {
        hero& hero = character(5);
        const point from = middle(item(5)), to{from.x + 40, from.y - 60};
        carry(from, to);
        EXPECT_TRUE(hero.skeleton->state->current(3)) << "hanging";
        let_go(to), run(500);
        EXPECT_FALSE(hero.skeleton->state->current(3));
    });
}

TEST_F(play, he_opens_his_mouth_for_food_and_eats_it) {
    visit([] {
        hero& hero = character(1);
        room_item& food = *room().find("aquarium_food");
        food.is_food = true;
        food.on_touch = [](const item_event& event) { room().feeding.food_touch(event); };
        const point mouth = item(1).to_content(hero.mouth_pos);
        carry(middle(food), mouth);
        EXPECT_TRUE(hero.mouth_open);
        finger(touch_phase::moved, {mouth.x - 150, mouth.y});
        EXPECT_FALSE(hero.mouth_open);
        finger(touch_phase::moved, mouth), let_go(mouth);
        run(4000);
        EXPECT_EQ(room().find("aquarium_food"), nullptr);
        EXPECT_EQ(hero.animation_mode, "hall_aquarium_desk");
    });
}

TEST_F(play, a_touched_wish_comes_true) {
    visit([] {
        hero& hero = character(1);
        do hero.make_wish(true), run(400);
        while (hero.item("cloud")->name != "tv");
        const point swiped = middle(*hero.item("cloud")), aside{swiped.x - 40, swiped.y};
        const float seen = room().wrapper_ref.back().x;
        carry(swiped, aside), let_go(aside);
        EXPECT_LT(room().wrapper_ref.back().x, seen - 30);
        run(1500);                                             // until the room stands still
        const point cloud = middle(*hero.item("cloud"));
        finger(touch_phase::began, cloud), let_go(cloud);
        run(4000);
        EXPECT_FALSE(hero.item("cloud"));
        ASSERT_TRUE(item(1).parent_obj);
        EXPECT_EQ(item(1).parent_obj->idx, "chair_2");
        EXPECT_TRUE(hero.is_sitting);
    });
}

TEST_F(play, nobody_wishes_for_what_is_before_him) {
    visit([] {
        hero& hero = standing(1);
        item(1).x = 1300;                                      // in front of the television
        std::set<std::string> wishes;
        for (int i = 0; i < 200; ++i) hero.make_wish(true), run(20), wishes.insert(hero.item("cloud")->name);
        EXPECT_FALSE(wishes.contains("tv"));
        EXPECT_TRUE(wishes.contains("toilet"));
    });
}

TEST_F(play, the_shelf_keeps_those_who_cost_coins_at_its_end) {
    visit([] {
        open_shelf();
        EXPECT_TRUE(std::ranges::is_sorted(shelf(), {}, [](hero_item* hero) {
            return std::pair(costs(hero), hero::of(hero)->record()->sort_index);
        }));

        // Dropped among them he joins the others.
        const point first = middle(first_that_costs()), among{first.x, first.y + 20};
        carry(middle(item(1)), among), let_go(among), run(1500);
        EXPECT_TRUE(item(1).in_inventory);
        const auto row = shelf();
        const auto first_that_costs = std::ranges::find_if(row, costs);
        EXPECT_TRUE(std::all_of(first_that_costs, row.end(), costs));
        EXPECT_EQ(first_that_costs[-1], &item(1));
        EXPECT_EQ(character(1).record()->current_room, "");

        const point out{middle(item(6)).x + 40, 150};
        carry(middle(item(6)), out), let_go(out), run(1500);
        EXPECT_FALSE(item(6).in_inventory);
        EXPECT_EQ(character(6).record()->current_room, "hall");
    });
}

TEST_F(play, who_is_put_back_on_the_shelf_stands_where_he_stood) {
    visit([] {
        open_shelf();
        for (const float aside : {-25.0f, 0.0f, 25.0f})
            for (int number : {2, 3, 6, 7}) {
                const point stands = middle(item(number));
                carry(stands, {stands.x, stands.y - 40});
                finger(touch_phase::moved, {stands.x + aside, stands.y - 5});
                let_go({stands.x + aside, stands.y - 5}), run(1000);
                EXPECT_TRUE(item(number).in_inventory);
                EXPECT_NEAR(middle(item(number)).x, stands.x, 3) << number << " put back " << aside << " aside";
            }
    });
}

TEST_F(play, a_price_is_shown_to_who_taps_it_and_not_to_who_swipes_along_the_shelf) {
    visit([] {
        int shown = 0;
        services::lib_popups.show_popup = [&](std::string_view, const services::popup_params&) { ++shown; };
        open_shelf();
        const point out{middle(item(6)).x + 40, 150};
        carry(middle(item(6)), out), let_go(out), run(1500);  // the others have room now, and the row stands still
        const point price = middle(first_that_costs());
        carry(price, {price.x - 30, price.y}), let_go({price.x - 30, price.y}), run(500);
        EXPECT_EQ(shown, 0);
        finger(touch_phase::began, price), let_go(price);
        EXPECT_EQ(shown, 1);
        services::lib_popups.show_popup.clear();
    });
}

TEST_F(play, his_cap_and_glasses_come_off_only_when_they_are_pulled) {
    visit([] {
        hero& hero = standing(1);
        constexpr int cap = 4, glasses = 2;
        hero.set_dress(0), hero.set_hat(cap), hero.set_glasses(glasses), run(500);
        const auto rest_on = [](point at) {
            finger(touch_phase::began, at), run(400);
            finger(touch_phase::moved, {at.x + 1, at.y}), finger(touch_phase::moved, at), let_go(at), run(500);
        };
        for (const bool is_cap : {false, true}) {
            const auto piece = [&] { return middle(*hero.item(is_cap ? "hat_polygon" : "glasses_polygon")); };
            const int& worn = is_cap ? hero.record()->current_hat : hero.record()->current_glasses;
            const int whole = worn;
            rest_on(piece());
            EXPECT_EQ(worn, whole);
            item(1).busy = true;
            rest_on(piece());
            item(1).busy = false;
            EXPECT_EQ(worn, whole);
            const point slow = piece();
            finger(touch_phase::began, slow), run(60);
            for (const float way : {4, 8, 60}) finger(touch_phase::moved, {slow.x + way, slow.y}), run(70);
            let_go({slow.x + 60, slow.y}), run(1000);
            EXPECT_EQ(worn, whole) << "a finger that moves from the beginning lifts him";
            const point from = piece();
            for (const point to : {point{from.x + 10, from.y}, {from.x + 160, 100}}) {
                finger(touch_phase::began, from), run(200);
                finger(touch_phase::moved, {from.x + 7, from.y}), finger(touch_phase::moved, to), let_go(to), run(500);
                EXPECT_EQ(worn, to.x > from.x + 100 ? 0 : whole);
            }
        }
    });
}

TEST_F(play, the_shelf_takes_in_who_was_lost) {
    visit([] { EXPECT_FALSE(item(1).in_inventory); });
    auto hall = engine::json::parse(read("hall"));
    hall.at("items").at("character_1")["char_table"] = "nonsense";
    write("hall", hall.dump());
    visit([] {
        EXPECT_FALSE(room().heroes.find(1));
        open_shelf();
        ASSERT_TRUE(room().heroes.find(1));
        EXPECT_TRUE(item(1).in_inventory);
        EXPECT_EQ(character(1).record()->current_room, "");
    });
}

TEST_F(play, the_light_around_him_takes_no_touches) {
    visit([] {
        hero& hero = standing(1);
        hero.set_potion("potion_glow");
        run(2000);
        int touches = 0;
        item(1).touch = [&](const engine::touch_event&) { return ++touches, true; };
        finger(touch_phase::began, hero.to_content({170, -100}));
        EXPECT_EQ(touches, 0);
        finger(touch_phase::began, hero.to_content({0, -100}));
        EXPECT_EQ(touches, 1);
        finger(touch_phase::ended, hero.to_content({0, -100}));
    });
}

}  // namespace
