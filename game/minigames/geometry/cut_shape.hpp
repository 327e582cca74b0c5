// The making of a solid: the scissors follow the finger along one line of dots after the other, and a tap folds what is
// left of the sheet.
#pragma once

#include "game/minigames/common/hint_hand.hpp"
#include "game/minigames/geometry/scissors.hpp"
#include "game/minigames/geometry/sheet.hpp"
#include "game/minigames/geometry/side_papers.hpp"

namespace geometry {

class cut_shape : public game_object {
public:
    cut_shape(int solid, int color);

    const int solid;
    int color;                                   // of the paper

    engine::callback<void()> folding;            // from now on the solid counts as made
    engine::callback<void()> folded;

    bool is_folded() const { return is_folded_; }
    void fold(bool skipped = false);
    void put_papers_away() { papers_->put_away(); }

    const char* kind() const override { return "cut_shape"; }

private:
    void add_papers();
    void add_scissors();
    void add_faces();
    void enter();

    const std::vector<engine::point>& dots() const { return def_.paths[line_]; }
    void open_line();
    void let_cut();
    void close_line();
    void next_line();
    bool touch_sheet(const engine::touch_event& e);
    void cut_at(engine::point finger);
    void wait_for_tap();
    void show_solid(bool skipped);

    const definitions::solid& def_;
    engine::ref<side_papers> papers_;
    engine::ref<sheet> sheet_;
    engine::ref<scissors> scissors_;
    engine::ref<hint_hand> hand_;
    std::size_t line_ = 0, next_dot_ = 0;        // that is being cut; that is to be reached
    std::optional<engine::point> finger_;        // where it was at its last move
    bool is_open_ = false;                       // the scissors stand at the line and follow the finger
    bool is_folded_ = false;
};

}  // namespace geometry
