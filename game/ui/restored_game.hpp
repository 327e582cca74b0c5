// The question after a re-installation: go on with the game that the phone's backup brought back, or start a new one?
// Each side shows what it holds. "data/restored_game.json" lists the heroes.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"

class restored_game : public game_object {
public:
    restored_game(const engine::json& save, std::function<void(bool keep)> answer);
    const char* kind() const override { return "restored_game"; }

private:
    void add_panel(bool keep, int coins, const engine::json& owned);
    void add_heroes(game_object& panel, const engine::json& owned);
    void add_coins(game_object& panel, int coins);
    void add_button(game_object& panel, bool keep);
    void choose(bool keep);                  // asks again before the old game is lost
    void answer(bool keep);

    std::function<void(bool)> answer_;
    engine::ref<engine::text> labels_[2];
    bool ready_ = false;                     // it can be answered
};
