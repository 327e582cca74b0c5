// Leads developers to the small games of the classroom, the art room and the music room without a way through the rooms.
#pragma once

#include "game/minigames/common/minigame.hpp"

class minigames_menu : public minigame {
public:
    minigames_menu();
    std::string play_time_key() const override { return ""; }
    const char* kind() const override { return "minigames_menu"; }
};
