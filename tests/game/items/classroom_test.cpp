// The things of the classroom, as a child plays with them.
#include <gtest/gtest.h>

#include "engine/display/sprite.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/items/classroom/chalk_board.hpp"
#include "game/particles/load.hpp"
#include "tests/game/visiting.hpp"

using namespace classroom;
using engine::json;

namespace {

class a_classroom : public visiting {
protected:
    a_classroom() {
        particles::load();                 // water and food
        engine::events::listen(*this, "coins_progress",
                               [this](const engine::event& e) { paid += e.fields["progress"].get<double>(); });
    }
    void come_back() {
        enter("scene_hall");
        enter("scene_classroom");
    }
    // Held there, from above the middle of what it is poured over.
    void pour(const char* can, const char* over, double ms) {
        room_item &item = thing(can), &target = thing(over);
        room().layer("front")->insert(item);
        const engine::point at = item.parent()->to_local(target.to_content({24, -110}));
        item.x = at.x, item.y = at.y;
        item_event event;
        item.on_touch(event);
        run(ms);
        event.phase = engine::touch_phase::ended;
        item.on_touch(event);
    }
    static bool has_sticker(const char* name) {
        return thing("stickers_board").item<room_item>(name)->part("sticker").visible;
    }

    double paid = 0;
};

TEST_F(a_classroom, has_a_globe_that_a_flick_spins) {
    enter("scene_classroom");
    engine::point at = see(thing("globe").part("paralax_1"));
    drag({at.x + 60, at.y}, {at.x + 90, at.y}, 34), run(300);
    EXPECT_EQ(thing("globe").part("paralax_1").x, 0) << "on the wall beside it the room scrolls";
    at = see(thing("globe").part("paralax_1"));
    const float scrolled = rooms::current()->wrapper()->back().x, before = thing("globe").part("paralax_1").x;
    drag(at, {at.x + 30, at.y}, 34), run(300);
    EXPECT_FLOAT_EQ(rooms::current()->wrapper()->back().x, scrolled);
    EXPECT_GT(std::abs(thing("globe").part("paralax_1").x - before), 30);
}

TEST_F(a_classroom, is_found_as_it_was_left) {
    enter("scene_classroom");
    thing("computer").open(true);
    for (auto lamp : {"light_switch", "chemistry"}) thing(lamp).turn(true);
    thing("globe").replays["set_pos"](-37.0f);
    thing("globe").remember("set_pos", -37.0f);
    for (int stroke = 0; stroke < 80; ++stroke) chalk_board::in(room())->stroke(thing("chalk_board"), 0.005f);
    const json drawing = room().get_state("chalk_board");

    for (int visit = 1; visit <= 2; ++visit) {
        come_back();
        EXPECT_EQ(thing("computer").is_opened, true) << visit;
        for (auto lamp : {"light_switch", "chemistry", "space"}) EXPECT_TRUE(thing(lamp).is_on) << lamp << visit;
        EXPECT_NEAR(thing("globe").part("paralax_1").x, -37, 0.01) << visit;
        EXPECT_EQ(room().get_state("chalk_board"), drawing) << visit;
        int seen = 0;
        for (int n = 1; n <= 4; ++n) {
            const auto& picture = thing("chalk_board").part("drawing_" + std::to_string(n));
            if (!picture.visible) continue;
            ++seen;
            EXPECT_NEAR(picture.alpha, 0.4, 0.01) << visit;
        }
        EXPECT_EQ(seen, 1) << visit;
    }
}

TEST_F(a_classroom, the_sponge_never_hides_the_chalk) {
    enter("scene_classroom");
    for (int visit = 1; visit <= 2; ++visit) {
        thing("sponge").x = thing("chalk").x;
        thing("chalk_tray").insert_item(thing("sponge"), insert_request{.no_anim = true});
        const auto& lying = thing("chalk_tray").layer("inside")->children();
        EXPECT_EQ(lying.back().get(), &thing("chalk")) << visit;
        come_back();
    }
}

TEST_F(a_classroom, chalk_and_sponge_can_be_taken_wherever_they_are_put_on_the_tray) {
    enter("scene_classroom");
    for (const auto& [carried, onto] : {std::pair("chalk", "sponge"), {"sponge", "chalk"}, {"chalk", "sponge"}}) {
        see(thing("chalk_tray"));
        const engine::point at = thing(carried).content_bounds().centre(), to = thing(onto).content_bounds().centre();
        drag(at, {at.x, at.y - 40}, 100), run(1500);
        drag(thing(carried).content_bounds().centre(), to, 300), run(1500);
        for (const char* wanted : {"chalk", "sponge"}) {
            const engine::point there = thing(wanted).content_bounds().centre();
            finger(engine::touch_phase::began, there);
            EXPECT_TRUE(thing(wanted).is_focus) << wanted << " after " << carried << " was put onto " << onto;
            finger(engine::touch_phase::ended, there);
            run(1500);
        }
    }
}

TEST_F(a_classroom, a_picture_is_paid_once_drawn_and_once_wiped_and_never_comes_twice_in_turn) {
    enter("scene_classroom");
    chalk_board& board = *chalk_board::in(room());
    const room_item& hand = thing("chalk_board");
    json last;
    for (int picture = 0; picture < 6; ++picture) {
        int strokes = 0;
        while (board.stroke(hand, 0.005f)) ++strokes;
        EXPECT_NEAR(strokes, 200, 1);
        const json now = room().get_state("chalk_board");
        EXPECT_NE(now, last);
        last = now;
        while (board.stroke(hand, -0.01f)) {}
    }
    EXPECT_FALSE(board.stroke(thing("globe"), 0.005f)) << "too far away";
}

TEST_F(a_classroom, eight_stickers_turn_into_coins_once_also_for_who_leaves_meanwhile) {
    json won;
    for (double stay : {3000, 0}) {
        won = json(8, {{"unlocked", true}, {"time", stay}});
        won[7]["unlocked"] = "new";
        paid = 0;
        utils::saveTable(won, "classroom_stickers_data");
        enter("scene_classroom");
        EXPECT_TRUE(has_sticker("zebra") && has_sticker("ladybug")) << "the last one is seen among the others first";
        run(stay);
        enter("scene_hall");
        EXPECT_NEAR(paid, 0.2, 1e-6) << stay;
        enter("scene_classroom");
        run(3000);
        EXPECT_NEAR(paid, 0.2, 1e-6) << stay;
        EXPECT_FALSE(has_sticker("ladybug"));
        enter("scene_hall");

        utils::saveTable(won, "classroom_stickers_data");  // killed before the board was empty
        enter("scene_classroom");
        run(3000);
        EXPECT_NEAR(paid, 0.2, 1e-6) << stay;
        enter("scene_hall");
    }

    won.erase(7);
    utils::saveTable(won, "classroom_stickers_data");
    enter("scene_classroom");
    run(3000);
    EXPECT_TRUE(has_sticker("ladybug")) << "seven aren't enough";
    EXPECT_FALSE(has_sticker("zebra"));
}

TEST_F(a_classroom, solids_stand_on_the_shelf_as_they_were_made) {
    utils::saveTable({{{"color", 2}, {"score", 40}, {"new", true}}, {{"color", 0}, {"score", 9}}, {{"color", 99}},
                      {{"color", "red"}}, 7},
                     "classroom_shapes_data");
    engine::scenes::set_variable("new_classroom_geometry", 0.3);
    enter("scene_classroom");
    const room_item& shelf = thing("bookshelf");
    EXPECT_TRUE(shelf.item<room_item>("cone")->part("full").visible);
    for (auto unmade : {"cube", "cylinder", "icosahedron", "pyramid", "sphere"})
        EXPECT_FALSE(shelf.item<room_item>(unmade)->part("full").visible) << unmade;
    EXPECT_TRUE(shelf.item<room_item>("cone")->item("unlock_shine"));
    EXPECT_NEAR(paid, 0.3, 1e-6) << "by one of the six";

    come_back();
    EXPECT_FALSE(thing("bookshelf").item<room_item>("cone")->item("unlock_shine")) << "a new best is new once";
    EXPECT_NEAR(paid, 0.3, 1e-6);
}

TEST_F(a_classroom, plants_and_animals_hear_what_is_poured_over_them) {
    enter("scene_classroom");
    run(15000);
    const auto& plant = thing("ficus").part<engine::sprite>("plant");
    const auto& animal = thing("terrarium").part<engine::sprite>("animal");
    const auto& bug = thing("stick_bug").part<engine::sprite>("bug");
    const float place = animal.x;

    pour("watering_can", "ficus", 1500);
    EXPECT_TRUE(plant.playing());
    EXPECT_EQ(plant.sequence(), "water");
    pour("pet_food", "terrarium", 1500);
    EXPECT_EQ(animal.sequence(), "food");
    pour("pet_food", "stick_bug", 1500);
    EXPECT_EQ(bug.sequence(), "food");
    EXPECT_NEAR(paid, 0.03, 1e-6);

    run(3000);
    EXPECT_FALSE(plant.playing());
    EXPECT_EQ(animal.sequence(), "idle");
    EXPECT_EQ(animal.x, place);
    EXPECT_EQ(bug.sequence(), "idle");
    pour("watering_can", "ficus", 1500);
    EXPECT_NEAR(paid, 0.03, 1e-6) << "not again so soon";
}

}  // namespace
