// The things of the hall, as a child plays with them.
#include <gtest/gtest.h>

#include "game/frame/sounds.hpp"
#include "game/items/common/dirt.hpp"
#include "game/rooms/carry.hpp"
#include "game/rooms/room_decoration.hpp"
#include "tests/game/astray.hpp"
#include "tests/game/visiting.hpp"

namespace {

class hall : public visiting {
protected:
    void remember(const char* state) { visiting::remember("hall", state); }
    void touch_part(room_item& item, std::string_view part) {
        item.is_focus = item.item(part);
        item_event event;
        event.phase = engine::touch_phase::ended;
        event.part = item.item(part);
        item.on_touch(event);
    }
    void put_into(room_item& container, room_item& item) {
        ASSERT_TRUE(container.insert_item(item, insert_request()));
    }
    void visit() {  // not for the first time: that begins with an intro, which takes all touches
        remember(R"({"items": {}})");
        enter("scene_hall");
    }
    int copies() {
        int n = 0;
        for (const auto& child : thing("copier").layer("paper")->children())
            n += dynamic_cast<room_item*>(child.get()) != nullptr;
        return n;
    }
};

TEST_F(hall, dirt_is_poured_over_scrubbed_and_remembered) {
    remember(R"({"items": {"dirt": {"params": {"next_time": 0}}}})");
    enter("scene_hall");
    dirt* patch = dirt::in(room());
    ASSERT_TRUE(thing("dirt").visible);
    patch->clean();
    run(300);
    EXPECT_EQ(thing("dirt").alpha, 1) << "dry dirt can't be scrubbed";

    patch->spawn_water(0);
    for (int stroke = 0; stroke < 30; ++stroke) patch->clean(), run(17);
    run(200);
    const float left = thing("dirt").alpha;
    EXPECT_GT(left, 0.2f);
    EXPECT_LT(left, 0.95f);

    enter("scene_wardrobe");
    enter("scene_hall");
    patch = dirt::in(room());
    EXPECT_NEAR(thing("dirt").alpha, left, 0.1f);
    EXPECT_FALSE(patch->takes_water());
    EXPECT_FALSE(thing("bucket").item("water")->visible) << "its water lies on the dirt";

    double paid = 0;
    engine::events::listen(*this, "coins_progress",
                           [&](const engine::event& e) { paid += e.fields["progress"].get<double>(); });
    for (int stroke = 0; stroke < 120; ++stroke) patch->clean(), run(17);
    run(500);
    EXPECT_EQ(thing("dirt").alpha, 0);
    EXPECT_NEAR(paid, 0.01, 1e-6);

    enter("scene_wardrobe");
    enter("scene_hall");
    EXPECT_FALSE(thing("dirt").visible);
}

TEST_F(hall, copier_stops_at_five_and_keeps_its_copies) {
    enter("scene_hall");
    for (int press = 0; press < 6; ++press) touch_part(thing("copier"), "button"), run(2500);
    EXPECT_EQ(copies(), 5);
    touch_part(thing("copier"), "button");
    run(2500);
    EXPECT_EQ(copies(), 5) << "it waits until one is taken";

    enter("scene_wardrobe");
    enter("scene_hall");
    EXPECT_EQ(copies(), 5);
}

TEST_F(hall, copier_copies_again_once_sheets_were_shredded) {
    visit();
    room_item& copier = thing("copier");
    const auto copy = [&] { touch_part(copier, "button"), run(2500); };
    copy();
    std::vector<room_item*> sheets;
    while (room().counters["paper"] <= 10)
        sheets.push_back(&add("paper_empty", 300 + 20.0f * float(sheets.size()), 140));
    const int there = copies();
    copy();
    EXPECT_EQ(copies(), there);
    EXPECT_TRUE(copier.item("screen_error")->visible);
    EXPECT_FALSE(copier.item("button_on")->visible) << "it can be asked again";
    put_into(thing("shreder"), *sheets.back());
    run(5000);
    touch_part(copier, "button"), run(10100);
    touch_part(copier, "button"), run(400);  // while its face falls asleep
    EXPECT_TRUE(copier.item("screen_on")->visible);
    EXPECT_EQ(copier.item("screen_on")->alpha, 1);
    run(2500);
    EXPECT_EQ(copies(), there + 1);
}

TEST_F(hall, copier_works_on_while_the_room_is_decorated) {
    enter("scene_hall");
    touch_part(thing("copier"), "button");
    run(500);
    decorate(true);
    run(2500);
    decorate(false);
    come_back();
    EXPECT_EQ(copies(), 1);
}

TEST_F(hall, a_thing_ends_with_all_its_sounds) {
    enter("scene_hall");
    room_item& phone = thing("phone");
    sounds::toggle_sound(false);
    const auto loop = phone.play_sound("scissors_cutting", {.loops = -1});
    sounds::toggle_sound(true);
    phone.play_sound("new_mini_show");
    EXPECT_GT(engine::audio::volume(loop), 0) << "heard once sound is on";
    phone.destroy();
    EXPECT_FALSE(engine::audio::playing(loop));
}

TEST_F(hall, finds_everything_as_it_was_left) {
    enter("scene_hall");
    const auto doors = {"door_wardrobe", "door_back", "door_front", "door_toilet", "cleaning_closet", "copier", "bag_1"};
    for (auto door : doors) thing(door).open(true);
    for (auto lamp : {"tv", "phone"}) thing(lamp).turn(true);
    ASSERT_TRUE(thing("copier").insert_item(thing("paper_2"), insert_request{.no_anim = true}));
    touch_part(thing("copier"), "button");
    run(3000);

    for (int visit = 1; visit <= 2; ++visit) {
        enter("scene_wardrobe");
        enter("scene_hall");
        for (auto door : doors) EXPECT_EQ(thing(door).is_opened, true) << door << visit;
        for (auto lamp : {"tv", "phone"}) EXPECT_TRUE(thing(lamp).is_on) << lamp << visit;
        const auto& tray = thing("copier").layer("paper")->children();
        EXPECT_TRUE(std::ranges::any_of(tray, [](const auto& child) {
            auto* copy = dynamic_cast<room_item*>(child.get());
            return copy && copy->id == "paper_2_copy";
        })) << visit;
    }
}

TEST_F(hall, a_bag_opens_by_a_tap_and_not_by_being_carried) {
    visit();
    for (auto name : {"bag_1", "bag_2"}) {
        room_item& bag = thing(name);
        const auto belly = [&] {
            const engine::point middle = see(bag);
            return engine::point{middle.x, middle.y + bag.content_bounds().height() / 5};
        };
        for (bool open : {true, false}) {
            tap(belly());
            run(500);
            ASSERT_EQ(bag.is_opened, open) << name;
            const engine::point from = belly();
            drag(from, {from.x + 60, from.y + 20});
            run(1500);
            EXPECT_NEAR(bag.content_bounds().centre().x, from.x + 60, 15) << name << " is carried";
            EXPECT_EQ(bag.is_opened, open) << name;
        }
    }
}

TEST_F(hall, what_looks_out_of_a_bag_is_taken_there) {
    visit();
    thing("bag_1").open(true, true);
    room_item& ruler = thing("ruler");
    see(ruler);
    const engine::box drawn = ruler.bounds_without_shadow();
    const engine::point tip{drawn.centre().x, drawn.y_min + 5};
    drag(tip, {tip.x + 80, tip.y + 20});
    run(1500);
    EXPECT_EQ(ruler.parent_idx, "");
}

TEST_F(hall, what_is_long_stands_on_its_end_beside_the_umbrella) {
    enter("scene_hall");
    room_item& stand = thing("umbrella_stand");
    for (auto name : {"newspaper", "ruler"}) {
        room_item& item = thing(name);
        room().drag.take_out(item, false);
        EXPECT_TRUE(stand.insert_item(item, insert_request{.no_anim = true}));
        item.save();
    }
    come_back();
    const engine::box pot = thing("umbrella_stand").part("front").content_bounds();
    std::vector<float> places;
    for (auto name : {"newspaper", "umbrella", "ruler"}) {
        const engine::box drawn = thing(name).bounds_without_shadow();
        EXPECT_EQ(thing(name).parent_idx, "umbrella_stand") << name;
        EXPECT_TRUE(drawn.x_min > pot.x_min && drawn.x_max < pot.x_max) << name;
        EXPECT_TRUE(drawn.y_min < pot.y_min && drawn.y_max < pot.y_max) << name;
        places.push_back(drawn.centre().x);
    }
    for (int i : {0, 1, 2}) EXPECT_GT(std::abs(places[i] - places[(i + 1) % 3]), 5);
}

TEST_F(hall, a_picture_of_the_television_leads_to_other_games) {
    load_settings({.store = "play"});
    enter("scene_hall");
    int opened = 0;
    services::lib_crosspromo_v3.new_crosspromo = [&opened] { ++opened; };
    auto& tv = thing("tv");
    // Pictures come by chance; the one right below the shine is seen.
    const auto is_seen = [&shine = tv.part("shine")](engine::display_object& picture) {
        return shine.visible && picture.parent()->index_of(picture) + 1 == shine.parent()->index_of(shine);
    };
    const auto shows = [&](const char* picture) {
        for (int i = 0; i < 100 && !is_seen(tv.part(picture)); ++i) tv.turn(true, true);
        ASSERT_TRUE(is_seen(tv.part(picture)));
    };
    shows("tv9");
    touch_part(tv, "tv3");
    EXPECT_EQ(opened, 0);
    shows("tv3");
    touch_part(tv, "tv3");
    EXPECT_EQ(opened, 1);
    tv.turn(false, true);
    touch_part(tv, "tv3");
    EXPECT_EQ(opened, 1);
    services::lib_crosspromo_v3.new_crosspromo.clear();
}

TEST_F(hall, first_guests_are_still_there_after_a_kill_and_greet_only_who_has_not_seen_them) {
    auto file = [this](const char* name) {
        engine::files::finish_writing();
        return engine::json::parse(std::ifstream(folder / name));
    };
    run(1000);
    EXPECT_EQ(file("session.dat")["intro_unseen"], true) << "still behind the loading picture";
    enter("scene_hall");
    EXPECT_EQ(file("session.dat")["intro_unseen"], false);
    EXPECT_TRUE(file("hall")["items"].contains("character_1"));
    const auto heroes = file("characters_data.json");
    EXPECT_EQ(std::ranges::count(heroes, "hall", [](const auto& hero) { return hero.value("current_room", ""); }), 2);
}

TEST_F(hall, a_sheet_off_the_copier_lies_on_the_floor_like_the_others) {
    visit();
    thing("copier").open(true, true);
    const engine::point glass = see(thing("paper_1")), floor{glass.x, 280};
    finger(engine::touch_phase::began, glass);
    finger(engine::touch_phase::moved, floor);
    finger(engine::touch_phase::ended, floor);
    run(1000);
    ASSERT_FALSE(thing("paper_1").parent_obj);
    ASSERT_EQ(thing("paper_1").parent()->name, "back3") << "it has sunk";

    enter("scene_wardrobe");
    enter("scene_hall");
    EXPECT_EQ(thing("paper_1").parent()->name, "back3") << "on the floor it would cover a hero's feet";
    auto bend = [](const char* sheet) { return thing(sheet).part<engine::picture>("item").corners.x3; };
    EXPECT_EQ(bend("paper_1"), bend("paper_2"));

    touch_part(thing("copier"), "button");
    run(2500);
    const engine::point tray = see(thing("copier").part("copies_touch"));
    tap(tray);
    run(1500);
    EXPECT_EQ(copies(), 1) << "a touch takes it out";
    drag(tray, {tray.x, tray.y + 10});
    run(1500);
    EXPECT_EQ(copies(), 0);
    EXPECT_TRUE(thing("copier").is_empty()) << "it jumps onto the glass";
    EXPECT_EQ(astray(room()), std::vector<std::string>()) << "a copy that was pulled out falls, too";
}

TEST_F(hall, sheets_lie_as_deep_at_the_next_visit) {
    visit();
    const engine::point chair = see(thing("chair_mini2"));
    carry(thing("paper_3"), thing("paper_3").content_bounds().centre(), {chair.x + 40, 312});
    run(1000);
    auto depth = [](const char* sheet) { return thing(sheet).parent()->name; };
    for (int visit = 1; visit <= 2; ++visit) {
        EXPECT_EQ(depth("paper_2"), "back3") << visit;
        EXPECT_EQ(depth("paper_3"), "floor") << visit << ": it would be lost behind the chair";
        enter("scene_wardrobe");
        enter("scene_hall");
    }
}

TEST_F(hall, small_buttons_answer_a_finger_beside_them) {
    visit();
    room_item& tv = thing("tv");
    const engine::box button = (see(*tv.item("button")), tv.item("button")->content_bounds());
    const engine::point beside{button.centre().x, button.y_max + 1};
    tap(beside);
    EXPECT_TRUE(tv.is_on);
    const float left = button.x_min;
    drag(beside, {beside.x - 60, beside.y});
    EXPECT_TRUE(tv.is_on);
    EXPECT_LT(tv.item("button")->content_bounds().x_min, left - 40) << "the room scrolls all the same";
}

TEST_F(hall, shredder_jams_on_a_second_sheet) {
    visit();
    room_item& shredder = thing("shreder");
    put_into(shredder, thing("paper_2"));
    run(600);
    put_into(shredder, thing("paper_3"));
    run(700);
    EXPECT_FALSE(shredder.insert_item(thing("paper_empty_1"), insert_request())) << "jammed";
    EXPECT_TRUE(shredder.items.contains("paper_3")) << "still inside";
    EXPECT_TRUE(room().get_state("paper_2").is_null());

    const engine::point nose = see(*shredder.item("button")), button{nose.x + 10, nose.y};  // which is small
    finger(engine::touch_phase::began, button);
    run(3000);
    finger(engine::touch_phase::ended, button);
    EXPECT_TRUE(shredder.insert_item(thing("paper_empty_1"), insert_request())) << "held, the button clears the jam";
}

TEST_F(hall, towels_stay_on_the_toilet_door_in_each_colour) {
    enter("scene_hall");
    for (int look : {2, 3, 1}) {
        replace_item(room(), "door_toilet", look);
        const room_item& towels = *replace_item(room(), "towel_holder", look);
        EXPECT_EQ(towels.parent(), thing("door_toilet").layer("towel_holder"));
        EXPECT_FALSE(room().items.contains("towel_holder")) << "it is no thing of its own";
    }
}

TEST_F(hall, a_towel_that_isnt_torn_off_slides_back) {
    visit();
    const engine::display_object& towel = *thing("door_toilet").item<room_item>("towel_holder")->item("towel");
    const float rest = towel.y;
    const engine::point at = see(towel), edge{at.x, towel.content_bounds().y_max}, below{at.x, edge.y + 10};
    finger(engine::touch_phase::began, at);
    finger(engine::touch_phase::moved, edge);
    finger(engine::touch_phase::moved, below);
    EXPECT_GT(towel.y, rest + 5);
    finger(engine::touch_phase::ended, below);
    run(400);
    EXPECT_EQ(towel.y, rest);
}

TEST_F(hall, the_open_closet_offers_the_broom) {
    visit();
    room_item& closet = thing("cleaning_closet");
    closet.open(true);
    run(500);
    tap(see(*closet.item("button")));
    run(500);
    EXPECT_EQ(closet.is_opened, true) << "the tap was the button's";
}

TEST_F(hall, decorating_keeps_what_things_hold) {
    visit();
    const std::pair<const char*, const char*> held[] = {
        {"character_1", "toilet"}, {"toilet_bin", "toilet"}, {"rubber_duck", "wall_shelf"}, {"lunch_box", "bench"},
        {"bench_shelf", "bench"}, {"boots", "bench_shelf"}};
    auto check = [&](const char* when) {
        for (auto [thing, holder] : held) {
            const room_item* there = room().find(thing);
            ASSERT_TRUE(there) << thing << when;
            ASSERT_TRUE(there->parent_obj) << thing << when;
            EXPECT_EQ(there->parent_obj, room().find(holder)) << thing << when;
            EXPECT_TRUE(there->visible && there->heeds_fingers()) << thing << when;
        }
        EXPECT_EQ(thing("toilet").get_character(), thing("character_1").as_hero()) << when;
    };
    put_into(thing("toilet"), thing("character_1"));
    put_into(thing("wall_shelf"), thing("rubber_duck"));
    thing("character_1").save(), thing("rubber_duck").save();
    const engine::json before = room().state.items();

    run(100);                              // both are still on their way
    decorate(true);
    for (int look : {2, 3, 1, 2})
        for (auto name : {"toilet", "door_toilet", "wall_shelf", "bench"}) replace_item(room(), name, look);
    EXPECT_EQ(room().state.items(), before) << "it may be killed here";
    decorate(false);
    run(1000);
    check(" after decorating");
    enter("scene_wardrobe");
    enter("scene_hall");
    check(" at the next visit");
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(hall, toilet_swallows_things_but_no_heroes) {
    visit();
    thing("door_toilet").open(false, true);
    EXPECT_FALSE(thing("toilet_bin").insert_item(thing("rubber_duck"), insert_request())) << "behind a shut door";
    thing("door_toilet").open(true, true);
    thing("toilet_bin").open(true);
    thing("toilet_bin").bin_force_opened = true;
    put_into(thing("toilet_bin"), thing("rubber_duck"));
    run(1500);
    EXPECT_FALSE(room().find("rubber_duck"));
    EXPECT_EQ(thing("toilet").is_opened, false) << "it was opened for the duck";
    EXPECT_FALSE(thing("toilet_bin").insert_item(thing("character_1"), insert_request()));

    hero_item& hero = invite(1, 2740, 120);
    room_item& roll = thing("toilet_roll");
    see(hero);
    drag(roll.content_bounds().centre(), hero.content_bounds().centre(), 500);
    EXPECT_EQ(roll.is_in_hand, &hero);
    run(3000);
    EXPECT_EQ(room().find("toilet_roll"), &roll) << "what he gets isn't flushed";
    EXPECT_EQ(thing("toilet").is_opened, false);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(hall, what_was_in_the_hand_when_decorating_began_lies_there_at_the_next_visit) {
    visit();
    room_item& ball = thing("football");
    see(ball);
    const engine::point at = ball.content_bounds().centre();
    const float before = ball.x;
    finger(engine::touch_phase::began, at);
    finger(engine::touch_phase::moved, {at.x, at.y - 12});
    finger(engine::touch_phase::moved, {at.x - 100, at.y - 20});
    decorate(true);
    decorate(false);
    run(3000);
    const float now = ball.x;
    EXPECT_GT(std::abs(now - before), 40);
    come_back();
    EXPECT_NEAR(thing("football").x, now, 1);
}

}  // namespace
