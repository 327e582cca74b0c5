// A page of the notebook, with its recipes and doodles. A finger turns it: by dragging it over the spine, or with a tap on
// its margin, where the arrow is.
#pragma once

#include "game/minigames/notebook/definitions.hpp"
#include "game/minigames/notebook/recipe_row.hpp"

namespace notebook {

class page : public game_object {
public:
    static constexpr float width = 225, height = 286;

    page(int number, const page_def& def);     // from 1

    const bool is_left;
    const engine::point home;                  // from the middle of the book
    engine::callback<void()> turned;           // by the finger; empty: there is nothing behind it
    const std::vector<engine::ref<recipe_row>>& rows() const { return rows_; }

    const char* kind() const override { return "page"; }

private:
    void add_paper();
    void add_title(int beside);
    void add_recipes(const std::vector<const recipe_def*>& recipes);
    bool on_touch(const engine::touch_event& e);
    bool is_on_margin(engine::point at) const;

    std::vector<engine::ref<recipe_row>> rows_;
};

}  // namespace notebook
