// The potions shop: what a finger buys there, and what it doesn't.
#include "engine/keys.hpp"
#include "game/collections/load.hpp"
#include "game/collections/potions_shop/ware.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/save_file.hpp"
#include "game/popups/lib_popups.hpp"
#include "tests/game/playing.hpp"

using engine::json;
using engine::touch_phase;
using potions_shop::ware;

namespace {

class the_potions_shop : public playing {
protected:
    the_potions_shop() {
        lib_popups::load();
        collections::load();
        enter("scene_chemistryroom");
        enter("scene_potions_shop");
        lib_database::set_stats_data("coins", 5, {.instant_save = true});
    }
    ~the_potions_shop() override { EXPECT_TRUE(errors.empty()) << errors.front(); }

    static game_object& shop() {
        return *dynamic_cast<game_scene*>(engine::scenes::find("scene_potions_shop"))->game;
    }
    static engine::point place(const char* tab, int shelf, std::size_t number) {
        auto* page = dynamic_cast<game_object*>(shop().item(std::string("tab_") + tab));
        auto* view = page->item<engine::scroll_view>("shelf_" + std::to_string(shelf));
        return dynamic_cast<ware&>(*view->content().children().at(number)).picture().content_bounds().centre();
    }
    static void open_tab(const std::string& name) {
        tap(shop().item<game_object>("tab_control")->item("button_" + name)->to_content({}));
        run(100);
    }
    static json stored(const char* place) { return save_file::read().value(json::json_pointer(place), json()); }
};

TEST_F(the_potions_shop, sells_and_tells_the_lab_what_is_new) {
    const potion_def& potion = def_potions::get(def_potions::potion_order().at(9));
    tap(place("potions", 2, 0));
    EXPECT_EQ(stored("/stats/coins"), 2);        // at once, and together
    EXPECT_EQ(stored(("/potions/" + potion.database_name() + "/qty").c_str()), 1);
    EXPECT_EQ(engine::scenes::variable("potions_bought"), json::array({potion.name}));

    open_tab("ingredients");                     // not while something flies
    tap(place("potions", 2, 0)), run(3000);                 // a potion, which is too dear
    EXPECT_TRUE(lib_popups::open_popup());
    EXPECT_EQ(stored("/stats/coins"), 2);
    lib_popups::close_at_once();

    open_tab("ingredients");
    tap(place("ingredients", 2, 1)), run(2000);
    EXPECT_EQ(lib_database::get_potions_qty("ingredient_7"), 1);
    EXPECT_EQ(lib_database::coins(), 1);
    EXPECT_EQ(engine::scenes::variable("ingredients_tab"), json::array({7}));
    EXPECT_EQ(engine::scenes::variable("latest_bought_type"), "ingredient");

    engine::keys::press({"back", true}), engine::keys::press({"back", false});
    run(4000);
    EXPECT_EQ(engine::scenes::current(), "scene_chemistryroom");
}

TEST_F(the_potions_shop, sells_nothing_to_a_finger_that_scrolls_or_is_interrupted) {
    const auto first = place("potions", 1, 1);
    drag(first, {first.x - 60, first.y});
    EXPECT_LT(place("potions", 1, 1).x, first.x - 30);
    run(1000);
    const auto at = place("potions", 1, 2);
    drag(at, {at.x, at.y + 30});
    finger(touch_phase::began, at), finger(touch_phase::cancelled, at);
    run(500);
    EXPECT_EQ(lib_database::coins(), 5);
    EXPECT_TRUE(engine::scenes::variable("potions_bought").is_null());
}

}  // namespace
