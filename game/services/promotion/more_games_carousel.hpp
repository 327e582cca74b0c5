// The older screen of the maker's other games: a row of icons. A tap on one leads to its game's page in the store, past the
// parental gate.
#pragma once

#include "game/services/promotion/more_games_view.hpp"

class more_games_carousel : public more_games_view {
public:
    explicit more_games_carousel(more_games_list& list);
    const char* kind() const override { return "more_games_carousel"; }

private:
    void show_games() override;
};
