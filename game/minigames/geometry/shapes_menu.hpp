// The six solids on a shelf: those that the player has made in his colours, with their best score, the others as dashed
// outlines. A tap chooses one; the shelf can be pushed along.
#pragma once

#include "game/display/game_object.hpp"
#include "game/minigames/geometry/results.hpp"

namespace engine {
class scroll_view;
}

namespace geometry {

class shapes_menu : public game_object {
public:
    explicit shapes_menu(const results& made);

    engine::callback<void(int solid)> chosen;
    void go_out();                               // and ends
    const char* kind() const override { return "shapes_menu"; }

private:
    engine::group& add_solid(int solid, const result& made);
    void enter(engine::group& solid, int number);
    bool touch_solid(int solid, const engine::touch_event& e);

    engine::ref<engine::scroll_view> shelf_;
    bool is_busy_ = false;                       // the choice is made
};

}  // namespace geometry
