// The six solids on a shelf: those that the player has made in his colours, with their best score, the others as dashed
// outlines. A tap chooses one.
#pragma once

#include "game/minigames/common/shelf_menu.hpp"
#include "game/minigames/geometry/results.hpp"

namespace geometry {

class shapes_menu : public shelf_menu {
public:
    explicit shapes_menu(const results& made);

    engine::callback<void(int solid)> chosen;
    const char* kind() const override { return "shapes_menu"; }

private:
    void add_solid(int solid, const result& made);
    bool touch_solid(int solid, const engine::touch_event& e);

    bool is_busy_ = false;                       // the choice is made
};

}  // namespace geometry
