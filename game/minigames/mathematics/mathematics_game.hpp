// The classroom's game of sums: the player sets how hard it is, chooses an operation by its balloon, and lays cards
// with numbers on three answers. Who wins gets a sticker for the classroom's board.
#pragma once

#include <optional>

#include "game/minigames/common/minigame.hpp"
#include "game/minigames/mathematics/definitions.hpp"

class mathematics_game : public minigame {
public:
    mathematics_game();

    std::string play_time_key() const override { return "class_mg_math"; }
    const char* kind() const override { return "mathematics_game"; }

private:
    void add_board();
    void start(const mathematics::operation& of, engine::point balloon);
    void add_check_button();
    void win();
    std::optional<std::size_t> won_sticker();  // none: he has them all
    void celebrate(std::optional<std::size_t> sticker);
    void show_sticker(const std::string& picture);
};
