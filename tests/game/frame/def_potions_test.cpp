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
    ASSERT_EQ(def_potions::list().size(), std::size_t(def_potions::clean));
    EXPECT_THAT(sorted(def_potions::potion_order()), ElementsAreArray(ids(18)));
    EXPECT_THAT(sorted(def_ingredients::ingredients_order()), ElementsAreArray(ids(int(def_ingredients::list().size()))));

    std::vector<int> made;
    for (const recipe_def& recipe : def_potions::recipes()) {
        EXPECT_EQ(def_potions::find_recipe(recipe.recipe_id), &recipe);
        EXPECT_THAT(recipe.ingredients, Each(AllOf(Ge(1), Le(9))));
        made.push_back(recipe.potion);
    }
    EXPECT_THAT(sorted(made), ElementsAreArray(ids(18)));
}

TEST_F(potions, are_found_by_their_picture_and_by_nothing_else) {
    EXPECT_EQ(def_potions::find("potion_baby")->id, 1);
    EXPECT_EQ(def_potions::find("potion_zombie.png")->id, 18);
    EXPECT_EQ(def_potions::find(""), nullptr);
    EXPECT_EQ(def_potions::find("potion"), nullptr);
    EXPECT_EQ(def_potions::find_recipe(0), nullptr);
    EXPECT_EQ(def_potions::find_recipe(19), nullptr);
}

}  // namespace
