// The coloured papers on the left of the desk. A tap on one chooses its colour.
#pragma once

#include "game/display/game_object.hpp"

namespace geometry {

class side_papers : public game_object {
public:
    side_papers();

    engine::callback<void(int color)> chosen;
    void put_away();
    const char* kind() const override { return "side_papers"; }

private:
    void enter(engine::display_object& paper, int number);
};

}  // namespace geometry
