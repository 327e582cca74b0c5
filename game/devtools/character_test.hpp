// One hero, every clip that he can play, and every hero that he can be.
#pragma once

#include "game/minigames/common/minigame.hpp"

class hero;
struct list_button;

class character_test : public minigame {
public:
    character_test();
    std::string play_time_key() const override { return ""; }
    void on_back_key() override {}       // nobody leaves it by mistake
    const char* kind() const override { return "character_test"; }

private:
    void add_list(const char* title, float x, float width, const std::vector<list_button>& buttons);
    std::vector<list_button> clips();
    std::vector<list_button> heroes();
    void show(int number);               // the hero of that number
    hero& chosen() const;
};
