// The recipe notebook of the chemistry lab: the player leafs through it, sees what each potion is made of, gets what he
// lacks for a coin or in the ingredients puzzle, and takes a complete recipe to the table.
#pragma once

#include "game/minigames/common/minigame.hpp"
#include "game/minigames/notebook/page.hpp"

class notebook_game : public minigame {
public:
    notebook_game();

    void shown() override;                     // it opens
    void on_back_key() override;
    std::string play_time_key() const override { return "class_mg_toys"; }
    bool hides_ui() const override { return false; }
    const char* kind() const override { return "notebook_game"; }

private:
    void take_interface();
    void add_desk();
    void add_pages();
    notebook::page& left(int spread) const { return *pages_[std::size_t(2 * spread - 2)]; }
    notebook::page& right(int spread) const { return *pages_[std::size_t(2 * spread - 1)]; }
    void turn_page(int to);
    void hint_potion_button();

    void offer(const recipe_def& recipe, int ingredient);
    void buy(int ingredient);

    std::vector<engine::ref<notebook::page>> pages_;
    int spread_;                               // two pages, from 1
    bool is_turning_ = false;
    int next_spread_ = 0;                      // asked for meanwhile; 0: none
};
