// The older screen of the maker's other games: a row of icons, the largest in the middle, that is drawn and flung sideways.
// A tap on one leads to its game's page in the store, past the parental gate.
#pragma once

#include "game/services/promotion/more_games_view.hpp"

class more_games_carousel : public more_games_view {
public:
    explicit more_games_carousel(more_games_list& list);
    const char* kind() const override { return "more_games_carousel"; }

private:
    void show_games() override;
    void add_icon(const more_game& game);
    bool touch_icon(std::size_t index, const more_game& game, const engine::touch_event& e);
    void answer_tap(const more_game& game);
    void fling();                                     // each frame
    void place(std::size_t index, float x);           // and the others beside it
    int stop_at_ends();                               // none is drawn past the middle; else the way back: -1 or 1

    std::vector<engine::ref<engine::picture>> icons_;
    std::size_t leader_ = 0;                          // whom the others follow
    float speed_ = 0;                                 // points a millisecond
    float grip_ = 0;                                  // from the icon's middle to the finger
    double start_time_ = 0;
};
