// The cooking of a potion from the three ingredients of a recipe. The potion belongs to the player from the moment when
// it rises from the pot; who leaves before has spent nothing.
#pragma once

#include "game/minigames/common/minigame.hpp"
#include "game/minigames/potion_making/lab_table.hpp"

class potion_making_game : public minigame {
public:
    potion_making_game();

    std::string play_time_key() const override { return "chemistry_mg_cooking"; }
    const char* kind() const override { return "potion_making_game"; }

private:
    void add_background();
    void add_way_out();

    void book();                             // ingredients against the potion
    void potion_landed();
    void show_double_potion_popup();
    void finish_animation();                 // leaves; a potion that stands there flies along

    engine::ref<potion_making::lab_table> table_;
    enum class state { cooking, booked, landed, leaving } state_ = state::cooking;
    bool back_button_pressed_ = false, popup_shown_ = false;
};
