// The ingredients puzzle, played by a finger until all tubes are full.
#include <set>

#include "engine/scenes.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/minigames/ingredients_puzzle/closet.hpp"
#include "game/minigames/ingredients_puzzle/ingredient_choice.hpp"
#include "game/minigames/ingredients_puzzle/ingredients_puzzle_game.hpp"
#include "game/minigames/ingredients_puzzle/rack.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

using namespace ingredients_puzzle;

// Pops groups of bubbles by touch and checks that they fill the tubes, that full tubes become
// owned ingredients, and that the grid goes on offering groups. start() names the wanted
// ingredients and sets the pointers to the game and its grid, so it comes before the other
// helpers. pop_some() makes one move and waits until the next is possible; fill_all() repeats it
// until the three tubes are finished.
int owned(int ingredient) { return lib_database::get_potions_qty("ingredient_" + std::to_string(ingredient)); }

class puzzle : public minigame_playing {
protected:
    puzzle() { enter("scene_hall"); }

    void start(std::vector<int> wanted) {
        // Set before the game opens, because the choice of ingredients reads this variable and
        // clears it.
        engine::scenes::set_variable("ingredient_id_tab", wanted);
        game = &open_game<ingredients_puzzle_game>("scene_chemistry_ingredients");
        grid = &game->item<closet>("closet")->game();
    }
    tube& tube_number(int number) const {
        return *game->item<rack>("rack")->item<tube>("tube_" + std::to_string(number));
    }
    // A child of another type would come out as null, and the callers use each pointer unchecked,
    // so the grid may hold nothing but bubbles.
    std::vector<bubble*> bubbles() const {
        std::vector<bubble*> all;
        for (const auto& child : grid->children()) all.push_back(dynamic_cast<bubble*>(child.get()));
        return all;
    }
    static void touch(const bubble& one) { tap(one.to_content({})); }

    // Answers how many bubbles of which ingredient popped.
    std::pair<int, int> pop_some() {
        const auto group = grid->first_group();
        EXPECT_GE(group.size(), 3u);
        // Noted before the touch, which takes these bubbles away.
        const std::pair popped(group.front()->ingredient(), int(group.size()));
        touch(*group.front());
        run(400);
        if (grid->first_group().empty()) run(1000);  // they are shuffled
        return popped;
    }
    void fill_all() {
        while (!tube_number(1).is_finished() || !tube_number(2).is_finished() || !tube_number(3).is_finished())
            pop_some();
    }

    ingredients_puzzle_game* game = nullptr;
    bubble_grid* grid = nullptr;
};

TEST_F(puzzle, fills_a_tube_with_what_lands_in_it) {
    constexpr int needed = 89;                   // bubbles
    start({4, 9, 2});
    std::map<int, int> popped;
    // Looking up 4 enters it with 0 the first time. Each pass checks that nothing is owned yet, so
    // the tube may not pay out before the 89th bubble.
    while (popped[4] < needed) {
        EXPECT_EQ(owned(4), 0);
        const auto [ingredient, count] = pop_some();
        popped[ingredient] += count;
    }
    run(3000);
    EXPECT_EQ(owned(4), 1);
    EXPECT_TRUE(tube_number(1).is_finished());
    // Ingredient 2 was wanted third and belongs to tube 3, which may fill by chance along the way;
    // it has to be finished exactly when enough was popped.
    EXPECT_EQ(tube_number(3).is_finished(), popped[2] >= needed);
    const auto made = engine::scenes::variable("ingredients_tab").get<std::vector<int>>();
    EXPECT_EQ(std::ranges::count(made, 4), 1);   // the lab's closet shows it as new
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(puzzle, doubles_what_was_made_for_coins_and_then_is_over) {
    offer_videos();
    lib_database::set_stats_data("coins", 5);
    start({1, 5, 8});
    fill_all();
    const engine::point way_out = game->item("back_button")->to_content({});
    finger(engine::touch_phase::began, way_out);
    run(4000);
    EXPECT_FALSE(lib_popups::open_popup());      // it waits for the finger
    // The finger slides off the button before it is lifted, so this isn't a press on the way out.
    finger(engine::touch_phase::moved, {way_out.x + 100, way_out.y});
    finger(engine::touch_phase::ended, {way_out.x + 100, way_out.y});
    run(500);
    answer("button_buy");
    for (const int id : {1, 5, 8}) EXPECT_EQ(owned(id), 2);
    EXPECT_EQ(lib_database::coins(), 5 - def_constants.double_ingredients_price);
    for (const char* leads_to : {"scene_chemistry_ingredients", "scene_hall"}) {  // first he looks at all he has won
        tap({300, 200});
        run(6000);
        EXPECT_EQ(engine::scenes::current(), leads_to);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Rows of stripes without a group but for the one that is popped: what follows from above rarely makes another.
TEST_F(puzzle, is_never_stuck) {
    const std::vector colors = {3, 6, 7};
    start(colors);
    int shuffled = 0;
    for (int round = 0; round < 20; ++round) {
        // Neighbours differ in column + row by one and so never match: column 2, row 3 gives 5 % 3
        // = 2, ingredient 7, and column 3 beside it gives 0, ingredient 3.
        for (bubble* each : bubbles()) each->set_ingredient(colors[std::size_t(each->column + each->row) % 3]);
        EXPECT_TRUE(grid->first_group().empty());
        // Three bubbles of column 0 become ingredient 3. The stripes already have it at column 0,
        // row 3 and at column 1, row 2, so those join the group; any of its bubbles will do for
        // the touch.
        bubble* lowest = nullptr;
        for (bubble* each : bubbles())
            if (each->column == 0 && each->row < 3) each->set_ingredient(3), lowest = each;
        touch(*lowest);
        run(250);
        // Counts the rounds left without a group after the fall; a second later the shuffling must
        // have made one.
        shuffled += grid->first_group().empty();
        run(1000);
        EXPECT_FALSE(grid->first_group().empty());
        std::set<std::pair<int, int>> cells;
        for (const bubble* each : bubbles()) {
            cells.emplace(each->column, each->row);
            // Rows are 41 units apart and go upwards from 0, so row 3 rests at -123.
            EXPECT_NEAR(each->y, -41 * each->row, 0.5) << each->column << " " << each->row;
        }
        // The set keeps equal cells once, so 48 means that no two bubbles share a cell.
        EXPECT_EQ(cells.size(), 48u);
    }
    // Without a single shuffle the rounds above would have proved nothing.
    EXPECT_GT(shuffled, 0);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(puzzle, is_played_for_what_a_recipe_lacks_or_the_player_has_few_of) {
    // The first five are now plentiful, which leaves the scarcest among the higher numbers.
    for (const int id : {1, 2, 3, 4, 5}) lib_database::inc_potions_qty("ingredient_" + std::to_string(id), 5);
    // A full recipe is taken in its order, a repeated ingredient counts once and is filled up to
    // three, and an empty wish leaves the choice to what is scarce.
    for (const std::vector<int>& wanted : {std::vector{3, 1, 2}, {2, 2}, {}}) {
        engine::scenes::set_variable("ingredient_id_tab", wanted);
        const auto chosen = retrieve_colors();
        EXPECT_EQ(std::set(chosen.begin(), chosen.end()).size(), 3u);
        if (wanted.size() == 3) EXPECT_EQ(chosen, wanted);
        else if (!wanted.empty()) EXPECT_EQ(chosen.front(), 2);
        else EXPECT_GT(chosen[1], 5);            // of the four scarcest
        EXPECT_TRUE(engine::scenes::variable("ingredient_id_tab").is_null());
    }
}

}  // namespace
