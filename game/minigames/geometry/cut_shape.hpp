// A sheet of paper from which the player cuts the net of a solid, along one line of dots after the other. A tap on the
// finished net folds it. The papers on the left give it another colour at any time.
#pragma once

#include "game/minigames/common/hint_hand.hpp"
#include "game/minigames/geometry/colour_puffs.hpp"
#include "game/minigames/geometry/definitions.hpp"
#include "game/minigames/geometry/scissors.hpp"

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
    void put_papers_away();

    const char* kind() const override { return "cut_shape"; }

private:
    void add_papers();
    void add_sheet();
    void add_dots();
    void add_scissors();
    void add_faces();
    void enter();

    bool touch_paper(engine::image& paper, int number, const engine::touch_event& e);
    void recolor();
    void puff();

    const std::vector<engine::point>& dots() const { return def_.paths[path_]; }
    engine::image& dot(std::size_t path, std::size_t number) const;
    std::size_t trim_of(std::size_t path) const { return def_.trims.size() - 1 - path; }
    void open_path();
    void let_cut();
    void close_path();
    void show_dots();
    void hide_dots(double apart);
    void cut_off_trim();
    void next_path();
    void wait_for_tap();
    bool touch_sheet(const engine::touch_event& e);

    const definitions::solid& def_;
    engine::ref<scissors> scissors_;
    engine::ref<colour_puffs> puffs_;
    engine::ref<hint_hand> hand_;
    std::size_t path_ = 0, next_dot_ = 0;        // the line that is being cut; the dot to reach
    bool is_open_ = false;                       // the scissors stand at the line and follow the finger
    bool is_cut_ = false;                        // all lines are
    bool is_folded_ = false;
};

}  // namespace geometry
