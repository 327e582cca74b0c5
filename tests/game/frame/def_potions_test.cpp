// The lab's tables fit together: designers change them by hand.
#include "game/frame/def_potions.hpp"

#include <gmock/gmock.h>

#include <numeric>

#include "engine/files.hpp"
#include "tests/paths.hpp"

using testing::AllOf;
using testing::Each;
using testing::ElementsAreArray;
using testing::Ge;
using testing::Le;

namespace {

class potions : public testing::Test {
protected:
    // Reads the real tables of the game, not samples, so a mistake in the data fails here.
    potions() { engine::files::use(engine::files::folder::resources, paths::resources); }
    static std::vector<int> ids(int last) {
        std::vector<int> all(std::size_t(last), 0);
        std::iota(all.begin(), all.end(), 1);
        return all;
    }
    static std::vector<int> sorted(std::vector<int> of) {
        std::ranges::sort(of);
        return of;
    }
};

TEST_F(potions, each_has_one_place_and_one_recipe) {
    // The cleaning potion has neither place nor recipe and is left out by name below, so its
    // existence is checked separately.
    ASSERT_TRUE(def_potions::that_does(def_potions::clean));
    std::vector<int> cooked, made;
    for (const potion_def& potion : def_potions::list())
        if (potion.potion_name != def_potions::clean) cooked.push_back(potion.id);
    // Comparing whole sorted lists catches a missing, a doubled and an unknown id alike. `cooked`
    // isn't sorted, so the table itself must be in ascending order of id.
    EXPECT_EQ(sorted(def_potions::potion_order()), cooked);
    const int ingredients = int(def_ingredients::list().size());
    EXPECT_THAT(sorted(def_ingredients::ingredients_order()), ElementsAreArray(ids(ingredients)));

    for (const recipe_def& recipe : def_potions::recipes()) {
        // Compares addresses: of two recipes with the same id, the lookup could return only one,
        // and the other would fail.
        EXPECT_EQ(def_potions::find_recipe(recipe.recipe_id), &recipe);
        EXPECT_THAT(recipe.ingredients, Each(AllOf(Ge(1), Le(ingredients))));
        made.push_back(recipe.potion);
    }
    EXPECT_EQ(sorted(made), cooked);
}

TEST_F(potions, are_found_by_their_picture_and_by_nothing_else) {
    EXPECT_EQ(def_potions::find("potion_baby")->id, 1);
    EXPECT_EQ(def_potions::find("potion_zombie.png")->id, 18);
    EXPECT_EQ(def_potions::find(""), nullptr);
    // The beginning of a name isn't enough.
    EXPECT_EQ(def_potions::find("potion"), nullptr);
    EXPECT_EQ(def_potions::find_recipe(0), nullptr);
    // Recipe ids run from 1 to the number of recipes, so both neighbours of that range find
    // nothing.
    EXPECT_EQ(def_potions::find_recipe(int(def_potions::recipes().size()) + 1), nullptr);
}

}  // namespace
