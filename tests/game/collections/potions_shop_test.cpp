// The potions shop: what a finger buys there, and what it doesn't.
#include "engine/display/scroll_view.hpp"
#include "engine/keys.hpp"
#include "game/collections/load.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/popups/lib_popups.hpp"
#include "tests/game/playing.hpp"

using engine::json;
using engine::touch_phase;

namespace {

// Each test starts with 5 coins in a shop that was entered from the lab. Goods are found by tab,
// shelf and place on the shelf, and purchases are checked in the save file, in the database and in
// the scene variables left for the lab.
class the_potions_shop : public playing {
protected:
    the_potions_shop() {
        lib_popups::load();
        collections::load();
        // The lab comes first, so that the back key has somewhere to lead.
        enter("scene_chemistryroom");
        enter("scene_potions_shop");
        lib_database::set_stats_data("coins", 5, {.instant_save = true});
    }
    ~the_potions_shop() override { EXPECT_TRUE(errors.empty()) << errors.front(); }

    static game_object& shop() {
        return *dynamic_cast<game_scene*>(engine::scenes::find("scene_potions_shop"))->game;
    }
    static engine::group& shelf(const char* tab, int number) {
        auto* page = dynamic_cast<game_object*>(shop().item(std::string("tab_") + tab));
        return page->item<engine::scroll_view>("shelf_" + std::to_string(number))->content();
    }
    // Shelves count from 1, the places on them from 0. The point is worked out anew at each call
    // and moves when the shelf is scrolled.
    static engine::point place(const char* tab, int on, std::size_t number) {
        return shelf(tab, on).children().at(number)->content_bounds().centre();
    }
    static void open_tab(const std::string& name) {
        tap(shop().item<game_object>("tab_control")->item("button_" + name)->to_content({}));
        run(100);
    }
    // Null if the file has nothing at that place.
    static json stored(const char* place) { return save_file::read().value(json::json_pointer(place), json()); }
};

TEST_F(the_potions_shop, sells_and_tells_the_lab_what_is_new) {
    const auto& order = def_potions::potion_order();
    // The second shelf begins after the larger half: of 9 potions the first shelf would hold 5,
    // and index 5 comes next.
    const potion_def& potion = def_potions::get(order.at((order.size() + 1) / 2));
    tap(place("potions", 2, 0));
    // No time runs between the tap and these checks, so the 3 coins and the potion must be saved
    // before the flight begins.
    EXPECT_EQ(stored("/stats/coins"), 2);        // at once, and together
    EXPECT_EQ(stored(("/potions/" + potion.database_name + "/qty").c_str()), 1);
    EXPECT_EQ(engine::scenes::variable("potions_bought"), json::array({potion.name}));

    open_tab("ingredients");                     // not while something flies
    // The tab hasn't changed, so this hits the same potion again. It costs 3 and only 2 coins are
    // left, so a popup comes and nothing is taken.
    tap(place("potions", 2, 0)), run(3000);                 // a potion, which is too dear
    EXPECT_TRUE(lib_popups::open_popup());
    EXPECT_EQ(stored("/stats/coins"), 2);
    lib_popups::close_at_once();

    open_tab("ingredients");
    tap(place("ingredients", 2, 1)), run(2000);
    EXPECT_EQ(lib_database::get_potions_qty("ingredient_7"), 1);
    EXPECT_EQ(lib_database::coins(), 1);
    // The lab is told the bare number, while the database uses the name ingredient_7.
    EXPECT_EQ(engine::scenes::variable("ingredients_tab"), json::array({7}));
    EXPECT_EQ(engine::scenes::variable("latest_bought_type"), "ingredient");

    engine::keys::press({"back", true}), engine::keys::press({"back", false});
    run(4000);
    EXPECT_EQ(engine::scenes::current(), "scene_chemistryroom");
}

TEST_F(the_potions_shop, gives_three_ingredients_for_a_video) {
    open_tab("ingredients");
    EXPECT_EQ(shelf("ingredients", 2).children().size(), 4u) << "without videos there is no basket";
    tavrin_settings.rewarded_videos_disabled = false;
    session.video_ads = true;
    services::lib_ads.is_video_ready = [](std::string_view, bool) { return true; };
    // Out and in again, because the shelf has to be built anew to get its basket.
    enter("scene_chemistryroom");
    enter("scene_potions_shop");
    open_tab("ingredients");
    // First a video that is broken off and gives nothing, then one that is watched and gives
    // three.
    for (const bool to_its_end : {false, true}) {
        // The basket is the fifth on the shelf, after the four ingredients.
        tap(place("ingredients", 2, 4)), run(1000);
        auto* offer = lib_popups::open_popup();
        ASSERT_TRUE(offer);
        EXPECT_FALSE(offer->item("button_buy"));
        tap(offer->item("button_watch_video")->content_bounds().centre()), run(1000);
        engine::events::dispatch({"rewarded_video_event", {{"action", "playback_ended"}, {"success", to_its_end}}});
        run(2000);
        int owned = 0;
        // Summed over the whole list, so it doesn't matter which ingredients were given.
        for (const auto& each : def_ingredients::list()) owned += lib_database::get_potions_qty(each.database_name());
        EXPECT_EQ(owned, to_its_end ? 3 : 0);
    }
    EXPECT_EQ(engine::scenes::variable("ingredients_tab").size(), 3u);
    EXPECT_EQ(lib_database::coins(), 5);
    // The hook is global and would answer in later tests too.
    services::lib_ads.is_video_ready.clear();
}

TEST_F(the_potions_shop, sells_nothing_to_a_finger_that_scrolls_or_is_interrupted) {
    const auto first = place("potions", 1, 1);
    // Moves the shelf by more than 30 of the 60 points, and must not buy what lies under the
    // finger.
    drag(first, {first.x - 60, first.y});
    EXPECT_LT(place("potions", 1, 1).x, first.x - 30);
    run(1000);
    const auto at = place("potions", 1, 2);
    finger(touch_phase::began, at);
    // Straight down at first, which is not the way the shelf scrolls, then aside. The shelf must
    // still take up the movement.
    for (const float aside : {0.f, 40.f}) finger(touch_phase::moved, {at.x - aside, at.y + 30});
    finger(touch_phase::ended, {at.x - 40, at.y + 30});
    EXPECT_LT(place("potions", 1, 2).x, at.x - 20) << "down, then aside";
    finger(touch_phase::began, at), finger(touch_phase::cancelled, at);
    run(500);
    EXPECT_EQ(lib_database::coins(), 5);
    // Unchanged coins could hide a free purchase; a variable that was never set rules out a potion
    // told to the lab.
    EXPECT_TRUE(engine::scenes::variable("potions_bought").is_null());
}

}  // namespace
