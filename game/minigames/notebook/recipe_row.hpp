// A recipe in the notebook: three ingredients, pale while the player has none of them, and the button of the potion that
// they make. A complete one leads to the lab's table.
#pragma once

#include <array>

#include "game/frame/def_potions.hpp"
#include "game/ui/round_button.hpp"

namespace notebook {

class recipe_row : public game_object {
public:
    explicit recipe_row(const recipe_def& recipe);

    const recipe_def& recipe;
    engine::callback<void(int ingredient)> missing_touched;

    void refresh();                            // as the player's stock is now
    bool is_complete() const;
    void hint();                               // at the potion

    const char* kind() const override { return "recipe_row"; }

private:
    void add_ingredients();
    void add_button();
    void point_at_missing();
    void choose();

    std::array<engine::ref<engine::image>, 3> ingredients_;
    engine::ref<round_button> button_;
};

}  // namespace notebook
