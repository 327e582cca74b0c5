// The desk of the geometry game: here the player takes a solid from the shelf and cuts it out of paper.
#pragma once

#include "game/minigames/geometry/cut_shape.hpp"
#include "game/minigames/geometry/results.hpp"

namespace geometry {

class cutting_step : public game_object {
public:
    explicit cutting_step(const results& made);

    engine::callback<void(cut_shape&)> begun, folding;  // `folding`: from now on the solid counts as made
    engine::callback<void(cut_shape&)> done, cleared;   // it stands there; the desk around it is empty

    cut_shape* shape() const { return item<cut_shape>("shape"); }  // null: none is chosen yet
    const char* kind() const override { return "cutting_step"; }

private:
    void open_menu(const results& made);
    void spawn_shape(int solid, int color);
    void clear_away();
};

}  // namespace geometry
