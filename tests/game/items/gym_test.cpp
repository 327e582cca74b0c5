// The things of the schoolyard, as a child plays with them.
#include <gtest/gtest.h>

#include "game/frame/lib_database.hpp"
#include "game/heroes/hero.hpp"
#include "game/items/gym/growing_plant.hpp"
#include "game/particles/load.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/mouth_of.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "tests/game/visiting.hpp"

using namespace gym;

namespace {

class gym : public visiting {
protected:
    gym() { enter("scene_gym"); }

    hero_item& hero(int id) { return *room().heroes.find(id); }

    void seat(int id, std::string_view place) {
        hero_item& who = *room().heroes.add_character(id, 0, 0);
        room().layer("floor")->insert(who);
        who.in_inventory = false;
        ASSERT_TRUE(thing(place).insert_item(who, insert_request()));
        who.save();
        run(1500);
    }
    void take_away(int id) {
        room().drag.take_out(hero(id), true);
        room().layer("floor")->insert_in_place(hero(id));
        hero(id).save();
    }
    void touch(room_item& item, engine::display_object& part) {
        item_event event;
        event.phase = engine::touch_phase::ended;
        event.part = &part;
        item.on_touch(event);
    }
    void come_back() {
        enter("scene_hall");
        enter("scene_gym");
        run(500);
    }
    std::vector<room_item*> fruit(std::string_view kind) {
        std::vector<room_item*> all;
        for (auto& [name, item] : room().items_array)
            if (item && item->id == kind) all.push_back(item.get());
        return all;
    }
};

// Neither the buttons above the bench take the touch nor who sits there, too; and it leaves him his face, also when the
// heroes' shelf lifts the room.
TEST_F(gym, a_wish_on_the_bench_can_be_touched) {
    seat(1, "bench_seat_left"), seat(2, "bench_seat_right");
    ::hero& dreamer = *::hero::of(&hero(1));
    dreamer.make_wish(true), run(400);
    for (bool lifted : {true, false}) {
        constexpr float eyes = 15;
        room().wrapper_ref.open_inventory(lifted), run(700);
        const engine::box cloud = dreamer.item("cloud")->content_bounds();
        const engine::point mouth = mouth_of(dreamer).to_content({});
        EXPECT_TRUE(cloud.x_min > mouth.x + eyes || cloud.y_max < mouth.y - eyes) << lifted;
    }
    tap(dreamer.item("cloud")->content_bounds().centre());
    EXPECT_FALSE(dreamer.item("cloud")->touch) << "it answers once";
}

TEST_F(gym, the_gate_shuts_where_it_was_opened) {
    room_item& gate = thing("door_fence");
    const engine::point middle = see(gate);
    for (const bool open : {true, false}) {
        tap(middle), run(500);
        EXPECT_EQ(gate.is_opened, open);
    }
}

TEST_F(gym, heroes_take_turns_on_the_slide) {
    constexpr int first = 1, second = 2, third = 3;
    constexpr float foot = 65, top = -64;
    for (int id : {first, second}) seat(id, "slide");
    EXPECT_EQ(hero(first).x, foot);
    EXPECT_EQ(hero(second).x, top);
    EXPECT_FALSE(thing("slide").is_empty()) << "a third one has no room";

    come_back();
    EXPECT_EQ(hero(first).x, foot);
    EXPECT_EQ(hero(second).x, top);

    take_away(first);
    run(200);
    seat(third, "slide");  // while the second one is on his way
    take_away(third);
    run(1000);
    EXPECT_EQ(hero(second).x, foot) << "who is taken away stops nobody";
    come_back();
    EXPECT_EQ(hero(second).x, foot);
}

// He would stand on the one who has come down meanwhile, and hide him.
TEST_F(gym, who_was_lifted_off_the_slides_foot_does_not_come_back_onto_the_next_one) {
    constexpr int first = 1, second = 2;
    for (int id : {first, second}) seat(id, "slide");
    const engine::point at = see(hero(first));
    finger(engine::touch_phase::began, at);
    finger(engine::touch_phase::moved, {at.x, at.y - 60}), run(1500);
    EXPECT_EQ(hero(second).parent_obj, &thing("slide"));
    finger(engine::touch_phase::moved, at);
    finger(engine::touch_phase::ended, at), run(1500);
    const auto are_apart = [&] {
        const engine::point one = hero(first).to_content({}), other = hero(second).to_content({});
        return std::hypot(one.x - other.x, one.y - other.y) > 20;
    };
    EXPECT_TRUE(are_apart());

    const engine::point foot = see(hero(second));
    finger(engine::touch_phase::began, foot);
    finger(engine::touch_phase::moved, {foot.x, foot.y - 60}), run(1500);
    come_back();
    EXPECT_TRUE(are_apart()) << "he was in the hand when the room was left";
}

TEST_F(gym, seesaw_leans_to_one_hero_and_swings_with_two) {
    auto& plank = thing("seesaw").part("middle");
    seat(1, "seesaw_seat_left");
    EXPECT_FLOAT_EQ(plank.rotation, -15);
    seat(2, "seesaw_seat_right");
    float lowest = 0, highest = 0;
    for (int step = 0; step < 150; ++step, run(17))
        lowest = std::min(lowest, plank.rotation), highest = std::max(highest, plank.rotation);
    EXPECT_LT(lowest, -14);
    EXPECT_GT(highest, 14);
    take_away(1);
    run(1500);
    EXPECT_FLOAT_EQ(plank.rotation, 15);
    take_away(2);
    decorate(true);
    replace_item(room(), "seesaw", 2);
    decorate(false), run(1500);
    EXPECT_FLOAT_EQ(thing("seesaw").part("middle").rotation, 15) << "as they left it";
}

TEST_F(gym, the_pony_rocks_only_under_a_rider_and_he_leaves_it_upright) {
    seat(1, "pony");
    for (int i = 0; i < 3; ++i) {
        run(300 + 200 * i);
        EXPECT_NE(hero(1).rotation, 0);
        take_away(1);
        run(2000);
        EXPECT_EQ(hero(1).rotation, 0);
        EXPECT_EQ(thing("pony").part("inside").rotation, 0);
        ASSERT_TRUE(thing("pony").insert_item(hero(1), insert_request()));
        run(500);
    }
    decorate(true);
    replace_item(room(), "pony", 2);
    run(2000);
    EXPECT_EQ(thing("pony").part("inside").rotation, 0) << "nobody is seen on it";
    decorate(false);
    run(500);
    EXPECT_NE(thing("pony").part("inside").rotation, 0);
}

TEST_F(gym, whistles_call_exercises_and_the_heroes_do_them_in_turn) {
    for (int n = 1; n <= 3; ++n) seat(n, "playground_spot" + std::to_string(n));
    see(thing("playground_spot2"));
    run(100);
    std::vector<double> paid;
    engine::events::listen(*this, "coins_progress",
                           [&](const engine::event& e) { paid.push_back(e.fields["progress"].get<double>()); });
    for (auto name : {"whistle_2", "whistle_4"}) touch(thing(name), thing(name).part("whistle")), run(100);
    run(1500);
    EXPECT_EQ(paid, std::vector{0.015});
    EXPECT_TRUE(hero(1).character.is_playing(1));
    run(5500);
    EXPECT_EQ(paid.size(), 2u);
    for (int i = 0; i < 100 && !thing("board").transitions["hop"].running(); ++i) run(50);
    run(300), touch(thing("whistle_2"), thing("whistle_2").part("whistle"));  // the last moment before they rest
    run(2500);
    EXPECT_EQ(paid.size(), 3u) << "it is done once";
    decorate(true);
    replace_item(room(), "board", 2);
    decorate(false);
    for (int n = 1; n <= 3; ++n) EXPECT_EQ(hero(n).character.animation_mode, "gym_idle") << "nobody waits for it to end";
}

TEST_F(gym, dust_that_nobody_saw_is_gone) {
    seat(1, "playground_spot1");
    int clouds = 0;
    engine::events::listen(*this, "start_particles", [&](const engine::event&) { ++clouds; });
    see(thing("playground_spot1"));
    touch(thing("whistle_1"), thing("whistle_1").part("whistle"));
    run(2500);
    EXPECT_GT(clouds, 0);
    see(thing("door_fence")), run(1500);
    const int before = clouds;
    see(thing("playground_spot1")), run(50);
    EXPECT_LE(clouds, before + 1);
}

TEST_F(gym, watered_plants_bear_what_can_be_picked_and_what_hangs_stays) {
    room_item& pot = thing("chili_pot");
    auto& plant = *pot.owned<growing_plant>();
    for (int visit = 0; visit < 20 && !plant.can_grow(); ++visit) pot.post_create_next_frame();
    ASSERT_TRUE(plant.can_grow());
    for (int drop = 0; drop < 75; ++drop) plant.water();
    run(1500);
    EXPECT_FALSE(plant.can_grow());
    const auto grown = fruit("chili");
    ASSERT_FALSE(grown.empty());

    const std::string picked = grown.front()->idx;
    grown.front()->let_go();
    EXPECT_EQ(thing(picked).parent(), room().layer("floor"));
    come_back();
    EXPECT_EQ(thing(picked).parent(), room().layer("floor"));
    EXPECT_EQ(fruit("chili").size(), grown.size()) << "the others hang where they hung";
}

TEST_F(gym, a_ripe_plant_leaves_the_water_to_the_bed_before_it) {
    particles::load();
    auto &chili = *thing("chili_pot").owned<growing_plant>(), &strawberry = *thing("strawberry_2").owned<growing_plant>();
    for (auto pot : {"chili_pot", "strawberry_2"})
        for (int visit = 0; visit < 20 && !thing(pot).owned<growing_plant>()->can_grow(); ++visit)
            thing(pot).post_create_next_frame();
    const auto pour = [&] {
        room_item& can = thing("watering_can");
        room().layer("front")->insert(can);
        const engine::point at = can.parent()->to_local(thing("strawberry_2").to_content({10, -85}));
        can.x = at.x, can.y = at.y;
        item_event event;
        can.on_touch(event);
        run(4000);
        event.phase = engine::touch_phase::ended;
        can.on_touch(event);
    };
    pour();
    EXPECT_FALSE(chili.can_grow());
    pour();
    EXPECT_FALSE(strawberry.can_grow());
}

TEST_F(gym, bushes_bear_more_for_who_has_bought_more_of_their_looks) {
    for (int i = 0; i < 10; ++i) add("blueberry", 300 + 20 * float(i), 120);  // as many as there may be at first
    const auto after_visits = [this] {
        for (int visit = 0; visit < 14; ++visit) come_back();
        return fruit("blueberry").size();
    };
    const auto first = fruit("blueberry").size();
    EXPECT_EQ(after_visits(), first);
    lib_database::save_owned_item("gym", "blueberry", 2);
    EXPECT_GT(after_visits(), first);
}

TEST_F(gym, each_look_of_a_plant_keeps_what_it_bears) {
    room_item* pot = &thing("chili_pot");
    for (int visit = 0; visit < 20 && !pot->owned<growing_plant>()->can_grow(); ++visit) pot->post_create_next_frame();
    for (int drop = 0; drop < 75; ++drop) pot->owned<growing_plant>()->water();
    run(1500);
    const auto hanging = fruit("chili").size();
    const engine::json crop = pot->save_params;

    room_wrapper& wrapper = *rooms::current()->wrapper();
    wrapper.edit_mode = true;
    wrapper.decoration.edit(true);
    pot = replace_item(room(), "chili_pot", 2);
    EXPECT_TRUE(fruit("chili").empty()) << "tomatoes grow there now";
    EXPECT_TRUE(pot->owned<growing_plant>()->can_grow());
    pot = replace_item(room(), "chili_pot", 1);
    wrapper.decoration.edit(false);
    wrapper.edit_mode = false;
    EXPECT_EQ(fruit("chili").size(), hanging);
    EXPECT_EQ(pot->save_params, crop);
    come_back();
    EXPECT_EQ(fruit("chili").size(), hanging);
}

TEST_F(gym, trees_lose_what_hangs_in_a_shaken_crown_and_never_bear_too_much) {
    for (auto [tree, kind] : {std::pair("oak_tree", "acron"), {"pear_tree", "pear"}}) {
        for (auto crown : {"crown_1_touch", "crown_2_touch"}) touch(thing(tree), thing(tree).part(crown)), run(2000);
        for (room_item* one : fruit(kind)) EXPECT_TRUE(one->heeds_fingers()) << one->idx;
    }
    EXPECT_TRUE(std::ranges::none_of(fruit("acron"), [&](auto* one) { return one->parent_obj == &thing("oak_tree"); }));
    for (int visit = 0; visit < 2; ++visit) {
        come_back();
        EXPECT_EQ(fruit("acron").size(), 3u);
        EXPECT_EQ(fruit("pear").size(), 3u);
    }
}

TEST_F(gym, a_hero_at_the_depth_of_a_basket_leaves_it_in_use) {
    room_item &basket = thing("vegetable_basket"), &ball = thing("ball");
    const engine::group& floor = *room().layer("floor");
    hero_item& stands = invite(1, basket.x, basket.y);
    stands.let_go();
    EXPECT_GT(floor.index_of(basket), floor.index_of(stands));
    room().layer("front0")->insert(ball);
    ball.x = basket.x, ball.y = basket.y - 30;
    EXPECT_EQ(would_take(room(), ball), &basket);
    stands.y = basket.y, stands.pos = ++room().moveable_counter;  // as in an older file
    room().reorder_items();
    EXPECT_NE(would_take(room(), ball), &basket) << "nobody would find it there";
}

TEST_F(gym, a_snail_crawls_on_before_what_it_was_put_before) {
    constexpr float front_edge = 152;
    engine::group& floor = *room().layer("floor");
    for (auto name : {"watering_can", "snail"}) {
        room().drag.take_out(thing(name), false);
        thing(name).pos = ++room().moveable_counter;
        room().drop_item(thing(name), floor.to_content({0, front_edge}).y, {}, true);
        thing(name).save();
    }
    run(8000);
    EXPECT_LT(thing("snail").y, front_edge) << "its way leads to the back";
    for (bool later : {false, true}) {
        if (later) come_back();
        else room().reorder_items();
        const engine::group& now = *room().layer("floor");
        EXPECT_LT(now.index_of(thing("watering_can")), now.index_of(thing("snail"))) << later;
    }
}

TEST_F(gym, ball_falls_through_the_hoop_and_lies_as_it_rolled) {
    room_item& ball = thing("ball");
    ASSERT_TRUE(thing("basket_table").insert_item(ball, insert_request()));
    ball.save();
    run(4000);
    EXPECT_TRUE(ball.heeds_fingers());
    EXPECT_EQ(ball.parent(), room().layer("floor"));
    const float x = ball.x, turned = ball.part("ball").rotation;
    EXPECT_NE(turned, 0);
    come_back();
    EXPECT_NEAR(thing("ball").x, x, 0.1f);
    EXPECT_NEAR(thing("ball").part("ball").rotation, turned, 0.1f);
}

TEST_F(gym, a_ball_through_the_hoop_rests_behind_nobody_and_nothing) {
    room_item &ball = thing("ball"), &table = thing("basket_table"), &basket = thing("vegetable_basket");
    invite(1, table.x - 35, table.y + 50);
    seat(3, "playground_spot3");           // where it would roll to
    basket.x = table.x - 80, basket.y = table.y + 60;
    for (int time = 1; time <= 12; ++time) {
        ASSERT_TRUE(table.insert_item(ball, insert_request()));
        ball.save();
        const engine::point planned{*ball.p_x, *ball.p_y};
        run(4000);
        const engine::box at_rest = ball.content_bounds();
        for (const int id : {1, 3}) {
            constexpr float tail = 25;
            engine::box drawn = hero(id).bounds_without_shadow();
            if (hero(id).get_char_direction() < 0) drawn.x_min -= tail;
            else drawn.x_max += tail;
            EXPECT_LE(hidden_part(at_rest, drawn), 0.55f) << time;
        }
        EXPECT_LE(hidden_part(at_rest, basket.bounds_without_shadow()), 0.55f) << time;
        EXPECT_EQ(engine::point(ball.x, ball.y), planned) << "there it lies after a restart, too";
    }
}

TEST_F(gym, through_the_handle_of_the_basket_one_takes_what_is_seen_there) {
    const room_item& basket = thing("vegetable_basket");
    room_item& ball = thing("ball");
    ball.x = basket.x, ball.y = basket.y - 35;
    room().reorder_items();
    see(ball);
    const engine::box before = basket.content_bounds();
    const engine::point behind{before.centre().x, before.y_min + 15};
    drag(behind, {behind.x + 70, behind.y - 20}), run(1500);
    EXPECT_NEAR(basket.content_bounds().centre().x, before.centre().x, 1);
    EXPECT_GT(ball.x, basket.x + 40);
}

}  // namespace
