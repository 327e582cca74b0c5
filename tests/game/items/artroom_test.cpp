// The things of the art room, as a child plays with them.
#include <gtest/gtest.h>

#include "engine/scenes.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/utils/base64.hpp"
#include "game/items/common/game_reward.hpp"
#include "tests/game/visiting.hpp"

namespace {

// Defined below as scene_artroom_mg2, so that the room can be entered from a game without running
// a real one.
struct a_game : engine::scene {
    void create(const engine::json&) override { view->add<game_object>(); }
};

class artroom : public visiting {
protected:
    artroom() {
        // Keeps the amounts that are marked as coming from a minigame; an event without that mark
        // counts as false and is left out. The list lasts over several visits within a test, until
        // the test empties it.
        engine::events::listen(*this, "coins_progress", [this](const engine::event& e) {
            if (e.fields.value("minigame", false)) rewards.push_back(e.fields["progress"]);
        });
    }

    static void write(const std::string& file, std::string_view content) {
        engine::files::write(engine::files::folder::documents, file, content);
    }
    // What the games have left there.
    void make_things() {
        write("art_drawing_snapshots", "[7]");
        write("art_drawing_snapshot_1_7.png",
              *utils::base64_decode("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAIAAACQd1PeAAAADElEQVR4nGP43+AAAARBAcAM0e2R"
                                    "AAAAAElFTkSuQmCC"));
        write("art_colorbook_colors", R"([[3, 5], [{"color": 5, "pattern": 2, "glitter": 1, "on_top": "pattern"}]])");
        // The second creation holds only a strange id, a strange type and a bare number. It still
        // has to appear as creation_2, because the place in the outer list counts and not what can
        // be drawn of it.
        write("art_fruits_data", R"([[{"name": "fruit", "id": 1}, {"type_id": 4, "id": 2, "x": 0, "y": 9}],
                                     [{"name": "fruit", "id": 99}, {"type_id": 9, "id": -2, "x": 0, "y": 9}, 5]])");
    }
    // Goes through another scene, so that the art room is entered anew. Pointers and references
    // from the earlier visit should not be used after it; ask for the things by name again.
    void come_back() {
        enter("scene_hall");
        enter("scene_artroom");
    }

    // The finger takes it by its middle and goes there without letting go.
    static engine::point carry(std::string_view item, engine::point to) {
        const engine::point from = see(thing(item));
        finger(engine::touch_phase::began, from);
        // Ten equal steps: from x 100 to x 200 the finger passes 110, 120 and so on, and the last
        // step lies exactly on the target.
        for (int i = 1; i <= 10; ++i)
            finger(engine::touch_phase::moved, {from.x + (to.x - from.x) * i / 10, from.y + (to.y - from.y) * i / 10});
        return to;
    }
    // A type that the room does not list gives an empty vector, so that callers can count stains
    // without asking first whether there are any.
    static std::vector<room_item*> stains() {
        auto found = room().item_types.find("stain");
        return found == room().item_types.end() ? std::vector<room_item*>() : found->second.all();
    }
    // Over the floor before the shelf, it is moved a little whenever it has to go on.
    void squeeze(std::string_view tube, int times) {
        const engine::point at = carry(tube, {250, 230});
        for (int i = 0; i < times; ++i) {
            // The finger swings between one and two to the right of its place, so that two moves
            // in a row differ. The 600 ms after it are the time for one stain: two rounds give two
            // stains in the first test.
            finger(engine::touch_phase::moved, {at.x + 1 + i % 2, at.y});
            run(600);
        }
        finger(engine::touch_phase::ended, at);
        run(1500);
    }
    // ms sets how many strokes are made, one for each engine step, and so decides whether the
    // stain only shrinks or goes away.
    void wipe(const room_item& stain, double ms) {
        const engine::point middle = see(thing("sponge")), grip = thing("sponge").to_content({});
        const engine::point at = stain.to_content({});
        // The finger holds the sponge by its middle, but its origin has to come over the stain. If
        // the middle lies 12 above the origin, the finger has to aim 12 above the stain.
        const engine::point to{at.x + middle.x - grip.x, at.y + middle.y - grip.y};
        // It stops 30 above the stain and waits there, so that the rubbing begins with the strokes
        // counted below and not on the way.
        carry("sponge", {to.x, to.y - 30});
        run(300);
        for (double t = 0; t < ms; t += engine::step_ms)
            finger(engine::touch_phase::moved, {to.x + float(int(t) % 2), to.y});
        run(200);
        finger(engine::touch_phase::ended, {to.x, to.y});
        run(1500);
    }

    std::vector<double> rewards;
};

TEST_F(artroom, paint_stays_on_the_floor_until_it_is_wiped_away) {
    enter("scene_artroom");
    squeeze("tube_3", 2);
    ASSERT_EQ(stains().size(), 2u);
    EXPECT_TRUE(thing("tube_3").part("tube").visible) << "upright again";
    EXPECT_EQ(room().counters["stain_3"], 2);
    EXPECT_NE(stains()[0]->params.data["frame"], stains()[1]->params.data["frame"]);

    come_back();
    ASSERT_EQ(stains().size(), 2u);
    room_item* stain = stains()[0];
    // The name outlives the room that is left; the pointer is used only until the next return.
    const std::string name = stain->idx;
    const float whole = stain->x_scale;
    // 60 ms must make the stain smaller without removing it. The size that is left is compared
    // after the next visit, and 400 ms then finish it.
    wipe(*stain, 60);
    ASSERT_TRUE(room().find(name));
    const float left = stain->x_scale;
    EXPECT_LT(left, whole);

    come_back();
    ASSERT_TRUE(room().find(name));
    EXPECT_FLOAT_EQ(thing(name).x_scale, left);
    wipe(thing(name), 400);
    EXPECT_FALSE(room().find(name));
    // One more visit shows that the removal was saved too, and not only the stain.
    come_back();
    EXPECT_FALSE(room().find(name));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(artroom, a_tube_has_paint_for_so_many_stains) {
    enter("scene_artroom");
    def_constants.max_stains_count = 2;
    // Four squeezes with a limit of two leave two stains. The other tube then adds a third, so the
    // limit holds for one colour and not for the whole floor.
    squeeze("tube_1", 4);
    EXPECT_EQ(stains().size(), 2u);
    squeeze("tube_2", 1);
    EXPECT_EQ(stains().size(), 3u) << "another colour";
}

TEST_F(artroom, what_the_games_made_is_shown_and_paid_once) {
    make_things();
    enter("scene_artroom");
    EXPECT_TRUE(thing("painting").item("image"));
    EXPECT_TRUE(thing("fruit_desk").item("creation_2")) << "even if nothing in it is known";
    EXPECT_FALSE(thing("fruit_desk").item("creation_3"));
    EXPECT_EQ(rewards, std::vector<double>());

    engine::scenes::define("scene_artroom_mg2", [] { return std::make_unique<a_game>(); });
    enter("scene_hall");
    game_rewards::drawing.add(0.3);
    // With the variable cleared, the 0.3 can only come from what was added to
    // game_rewards::drawing.
    engine::scenes::set_variable("new_artroom_painting", nullptr);  // as when the game ended on the way to the room
    enter("scene_artroom");
    // Takes the list out and leaves it empty, so that the later comparison sees the next three
    // payments alone.
    EXPECT_EQ(std::exchange(rewards, {}), std::vector{0.3});
    EXPECT_FALSE(thing("painting").item("unlock_shine")) << "he comes from elsewhere";
    enter("scene_artroom_mg2");
    engine::scenes::set_variable("new_artroom_painting", 0.3);
    engine::scenes::set_variable("new_artroom_coloring", 0.2);
    engine::scenes::set_variable("new_artroom_fruits", 0.02);
    enter("scene_artroom");
    // The three may be paid in whatever order; sorting keeps the test from depending on it.
    std::ranges::sort(rewards);
    EXPECT_EQ(rewards, (std::vector{0.02, 0.2, 0.3}));
    EXPECT_TRUE(thing("painting").item("unlock_shine"));
    // Another visit must add no fourth payment, and the shine belongs only to the arrival from the
    // game.
    come_back();
    EXPECT_EQ(rewards.size(), 3u);
    EXPECT_FALSE(thing("painting").item("unlock_shine"));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(artroom, damaged_files_show_nothing_and_break_nothing) {
    // The list of snapshots stays intact and still names picture 7, so the room goes on to open
    // the broken file. The other two are valid JSON of the wrong shape.
    make_things();
    write("art_drawing_snapshot_1_7.png", "no picture");
    write("art_colorbook_colors", R"({"a": [[1]]})");
    write("art_fruits_data", R"([5, [{"id": {}}], null])");
    enter("scene_artroom");
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(artroom, things_are_found_as_they_were_left) {
    enter("scene_artroom");
    auto& bar = thing("clouds").part("plank");
    // Copied before the tap, since bar is a reference and its rotation changes sign when the plank
    // tips over.
    const float slant = bar.rotation;
    tap(see(thing("clouds").part("cloud1")));
    tap(see(thing("palette")));
    run(2500);
    EXPECT_FLOAT_EQ(bar.rotation, -slant);
    EXPECT_EQ(thing("palette").hold_skin_name, "object22");
    const engine::point pile = see(thing("cube_4")), cube = thing("cube_3").content_bounds().centre();
    // Let go 60 above the pile, so that the cube has to fall onto it and take it as its parent.
    drag(cube, {pile.x, pile.y - 60});
    run(1500);
    EXPECT_EQ(thing("cube_3").parent_idx, "cube_4");

    // Asks for the things anew at each call, because it is used both before and after the room is
    // entered again.
    auto as_left = [&] {
        EXPECT_FLOAT_EQ(thing("clouds").part("plank").rotation, -slant);
        EXPECT_EQ(thing("palette").part("palette_3").alpha, 1);
        EXPECT_EQ(thing("cube_3").parent_idx, "cube_4");
    };
    // Going into decoration and out again must not set the things back to their first state.
    decorate(true);
    run(500);
    decorate(false);
    run(500);
    as_left();
    come_back();
    as_left();
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
