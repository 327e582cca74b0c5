// The recipe notebook, leafed through and used by a finger.
#include "engine/scenes.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/lib_database.hpp"
#include "game/minigames/notebook/notebook_game.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

using namespace notebook;

class the_notebook : public minigame_playing {
protected:
    the_notebook() { enter("scene_chemistryroom"), open(); }
    ~the_notebook() override { EXPECT_TRUE(errors.empty()) << errors.front(); }

    void open() {
        enter("scene_chemistry_notebook");
        run(1500);                               // it opens with a turn
    }
    static page& page_number(std::size_t number) {
        auto* scene = dynamic_cast<game_scene*>(engine::scenes::find("scene_chemistry_notebook"));
        page* found = nullptr;
        for (const auto& child : scene->game->layer("pages")->children())
            if (child->name == "page" + std::to_string(number)) found = dynamic_cast<page*>(child.get());
        EXPECT_TRUE(found);
        return *found;
    }
    static int spread() {
        for (int number = 1; number <= 3; ++number)
            if (page_number(std::size_t(2 * number)).visible) return number;
        return 0;
    }
    // Beside the recipes, from the middle of the page on top there.
    static void pull(std::size_t from_page, float by) {
        const auto at = page_number(from_page).to_content({0, 105});
        finger(engine::touch_phase::began, at);
        finger(engine::touch_phase::moved, {at.x + by, at.y});
        finger(engine::touch_phase::cancelled, {at.x + by, at.y});
        run(500);
    }
    static void touch(recipe_row& row, const char* part) {
        tap(row.item(part)->to_content({}));
        run(800);
    }
};

TEST_F(the_notebook, is_leafed_through_by_pulling_a_page_or_touching_its_arrow) {
    constexpr struct { std::size_t page; float by; int shown; } pulls[] = {
        {1, 60, 1},                              // there is nothing before it
        {2, 60, 1}, {2, -25, 1}, {2, -26, 2}, {4, -60, 3}, {6, -60, 3}, {5, 60, 2}};
    EXPECT_EQ(spread(), 1);
    for (const auto& [page, by, shown] : pulls) {
        pull(page, by);
        EXPECT_EQ(spread(), shown) << "page " << page << " by " << by;
    }
    tap(page_number(4).to_content({45, 120})), run(500);
    EXPECT_EQ(spread(), 3);
    const auto back = page_number(5).to_content({-65, 120});
    tap(back), tap(back), run(1000);             // each tap turns a page
    EXPECT_EQ(spread(), 1);
}

TEST_F(the_notebook, offers_nothing_to_a_finger_that_turns_the_page) {
    for (const auto& [number, part] : {std::pair(2, "ingredient_2"), {4, "button"}}) {
        const auto at = page_number(std::size_t(number)).rows().at(0)->item(part)->to_content({});
        drag(at, {at.x - 60, at.y}), run(500);
        EXPECT_EQ(open_popup(), "");
        EXPECT_EQ(spread(), number / 2 + 1) << part;
    }
}

TEST_F(the_notebook, leads_from_a_missing_ingredient_to_the_potion) {
    lib_database::set_stats_data("coins", 2);
    recipe_row& row = *page_number(2).rows().at(1);
    const auto [first, second, third] = row.recipe.ingredients;
    lib_database::inc_potions_qty(def_ingredients::get(second).database_name());
    touch(row, "button");
    EXPECT_EQ(engine::scenes::current(), "scene_chemistry_notebook");

    touch(row, "ingredient_1"), answer("button_buy");
    EXPECT_FALSE(row.is_complete());
    touch(row, "ingredient_1");
    EXPECT_FALSE(lib_popups::open_popup());      // he has it now
    touch(row, "ingredient_3"), answer("button_buy");
    EXPECT_TRUE(row.is_complete());
    EXPECT_EQ(lib_database::coins(), 0);

    touch(row, "button"), run(2000);
    EXPECT_EQ(engine::scenes::current(), "scene_chemistry_potion_making");
    EXPECT_EQ(engine::scenes::variable("recipe_num"), 6);
    EXPECT_EQ(engine::scenes::variable("ingredient_1"), first);
    EXPECT_EQ(engine::scenes::variable("ingredient_3"), third);
}

TEST_F(the_notebook, opens_where_the_player_left_it_for_the_puzzle) {
    lib_database::set_stats_data("coins", 0);
    pull(2, -60);
    recipe_row& row = *page_number(3).rows().at(0);
    const auto wanted = row.recipe.ingredients;
    touch(row, "ingredient_2"), answer("button_buy");
    EXPECT_EQ(lib_database::get_potions_qty(def_ingredients::get(wanted[1]).database_name()), 0);
    answer("button_close");                      // there are too few coins
    touch(row, "ingredient_2");
    engine::json asked_for;
    engine::events::listen(*this, "gotoScene", [&](const engine::event&) {
        asked_for = engine::scenes::variable("ingredient_id_tab");
    });
    answer("button_minigame_popup"), run(2000);
    EXPECT_EQ(engine::scenes::current(), "scene_chemistry_ingredients");
    EXPECT_EQ(asked_for, engine::json(wanted));
    open();
    EXPECT_EQ(spread(), 2);
    enter("scene_chemistryroom"), open();
    EXPECT_EQ(spread(), 1);
}

}  // namespace
