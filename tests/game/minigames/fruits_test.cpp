// Decorating fruits, as a child does it.
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/minigames/fruits/addon_row.hpp"
#include "game/minigames/fruits/fruits_game.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

using engine::json, engine::point, fruits::addon;

namespace {

// Decorates fruits by touch and compares what is seen with the stored table, the coins and the
// reward variable. A visit runs from open() through choose(), which picks a fruit from the menu,
// and put(), which drags an addon from its row onto the fruit, to leave(). The helpers for a fruit
// need choose() first, as the game has none before.
constexpr auto file = "art_fruits_data";
constexpr int blueberry = 2, strawberry = 13;
constexpr const char* eyes = "row_4";

class decorating : public minigame_playing {
protected:
    decorating() { enter("scene_artroom"); }

    void open() {
        game = &open_game<fruits_game>("scene_artroom_mg1");
        run(2000);
    }
    void tap_fruit(int id) const {
        tap(game->item<game_object>("menu")->item("fruit_" + std::to_string(id))->to_content({0, -35}));
    }
    void choose(int id) {
        open();
        tap_fruit(id);
        run(4000);
    }
    void leave() {
        press_back();
        run(3000);
        ASSERT_EQ(engine::scenes::current(), "scene_artroom");
    }
    // The fruit's origin is at its foot, so half its height is taken off to count from the middle:
    // on a fruit 200 high, (-20, 1) becomes (-20, -99).
    point on_fruit(point from_middle) const {
        const auto& fruit = *game->item<engine::image>("fruit");
        return fruit.to_content({from_middle.x, from_middle.y - fruit.h / 2});
    }
    addon& middle(const char* row) const { return game->item<fruits::addon_row>(row)->middle(); }
    // The addon is looked up before the drag, because afterwards another one is in the middle of
    // the row. The reference returned is the one that was moved.
    addon& put(const char* row, point from_middle) const {
        addon& part = middle(row);
        drag(part.to_content({}), on_fruit(from_middle));
        run(700);
        return part;
    }

    fruits_game* game = nullptr;
};

TEST_F(decorating, keeps_the_last_three_fruits_and_pays_for_each_visit_once) {
    for (int visit = 1; visit <= 4; ++visit) {
        choose(blueberry);
        // The height is the number of the visit, which tells the stored fruits apart later.
        const addon& part = put(eyes, {-20, float(visit)});
        EXPECT_EQ(part.lies, addon::place::fruit);
        if (visit == 2) {                               // killed here, it would be there, too
            // Suspending stores the fruit before the visit is over; leaving afterwards must not
            // store it a second time.
            engine::loop::suspend();
            EXPECT_EQ(utils::loadTable(file).size(), 2u);
            engine::loop::resume(60);
        }
        game->item<round_button>("home_button")->params.callback(*game->item<round_button>("home_button"));
        // 0.01 for each fruit kept: 0.01, 0.02, 0.03 and again 0.03 on the fourth visit. It is
        // read before leave(), since the variable is false once the art room has paid.
        EXPECT_NEAR(engine::scenes::variable("new_artroom_fruits").get<double>(), 0.01 * std::min(visit, 3), 1e-6);
        leave();
        EXPECT_EQ(engine::scenes::variable("new_artroom_fruits"), false) << "paid";
    }
    const json kept = utils::loadTable(file);
    ASSERT_EQ(kept.size(), 3u);
    for (int i = 0; i < 3; ++i) {
        ASSERT_EQ(kept[i].size(), 2u);
        EXPECT_EQ(kept[i][0], (json{{"name", "fruit"}, {"id", blueberry}}));
        EXPECT_EQ(kept[i][1]["type_id"], 4);
        EXPECT_NEAR(kept[i][1]["x"], -20, 1);
        // The first visit was pushed out, so entries 0, 1 and 2 hold the heights 2, 3 and 4,
        // oldest first.
        EXPECT_NEAR(kept[i][1]["y"], i + 2, 1);
    }
    open();
    leave();
    EXPECT_EQ(utils::loadTable(file), kept) << "nothing was chosen";
    choose(blueberry);
    EXPECT_TRUE(game->item("fruit"));
    leave();
    EXPECT_EQ(utils::loadTable(file), kept) << "it wears nothing";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(decorating, a_fruit_is_taken_by_pulling_it_onto_its_plate) {
    open();
    const point at = game->item<game_object>("menu")->item("fruit_" + std::to_string(blueberry))->to_content({0, -35});
    drag(at, {at.x, at.y - 65}), run(4000);
    EXPECT_TRUE(game->item("fruit"));
}

TEST_F(decorating, what_misses_the_fruit_flies_back_to_where_it_was_let_go) {
    choose(blueberry);
    addon& part = put(eyes, {});
    const auto& row = *game->item<fruits::addon_row>(eyes);
    EXPECT_NE(&row.middle(), &part);

    // Brings up another row, so that the addon's own one is hidden when it is picked up from the
    // fruit.
    tap(game->item("box_1")->to_content({0, -20}));
    run(2000);
    EXPECT_FALSE(row.middle().shown());
    drag(part.to_content({}), {60, 260});
    EXPECT_TRUE(row.middle().shown()) << "its own row is needed";
    run(1000);
    EXPECT_EQ(part.lies, addon::place::row);
    EXPECT_NEAR(part.to_content({}).x, 60, 1);
    std::vector<float> places;
    for (const auto& each : part.parent()->children()) places.push_back(each->x);
    std::ranges::sort(places);
    // With the places sorted, each pair of neighbours is compared; a gap of 40 or less would mean
    // the addon came back on top of another.
    for (std::size_t i = 1; i < places.size(); ++i) EXPECT_GT(places[i] - places[i - 1], 40) << "they make room";

    addon& again = middle(eyes);
    // 100 units sideways and only 5 down is a push along the row, not a pull out of it.
    drag(again.to_content({}), {again.to_content({}).x - 100, again.to_content({}).y + 5});
    run(500);
    EXPECT_EQ(again.lies, addon::place::row) << "the row was pushed along";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(decorating, a_locked_fruit_costs_its_price_once) {
    // The table already holds its three fruits, so the bought one has to find room at the end.
    const json worn{{{"name", "fruit"}, {"id", blueberry}}, {{"type_id", 4}, {"id", 1}, {"x", 0}, {"y", 0}}};
    utils::saveTable(json::array({worn, worn, worn}), file);
    lib_database::set_stats_data("coins", 2);
    open();
    tap_fruit(strawberry);
    run(1000);
    EXPECT_EQ(lib_database::coins(), 2);
    EXPECT_FALSE(game->item("fruit"));
    ASSERT_TRUE(lib_popups::open_popup());
    EXPECT_EQ(lib_popups::open_popup()->popup_kind, "out_of_coins");
    // Looked up anew each time, as the hand may not exist yet.
    const auto hand = [this] { return game->item<game_object>("menu")->item("hand"); };
    for (int i = 0; i < 120; ++i) {
        run(100);
        EXPECT_FALSE(hand() && hand()->alpha > 0) << "behind the window";
    }
    lib_popups::close_at_once();
    run(5500);
    EXPECT_TRUE(hand());

    lib_database::set_stats_data("coins", 7);
    tap_fruit(strawberry);
    tap_fruit(strawberry);
    run(1000);
    // The price is 3, so 7 coins become 4; if the second tap paid too, 1 would be left.
    EXPECT_EQ(lib_database::coins(), 4);
    EXPECT_TRUE(game->item("fruit"));
    EXPECT_EQ(utils::loadTable(file).back()[0]["id"], strawberry) << "also when it wears nothing yet";
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
