// The culture dish under the microscope: its cells drift, push each other, and two of a kind that touch become one of
// the next. What one does with the finger ends here, too: a cell is dragged, a king tapped, or the whole dish moved.
#pragma once

#include <vector>

#include "game/minigames/merging/camera.hpp"
#include "game/minigames/merging/cell.hpp"

namespace merging {

class dish : public game_object {
public:
    static constexpr std::size_t full = 35;    // cells; merging refills it up to here

    dish();

    engine::callback<void(int points)> scored;
    engine::callback<void()> adding;           // a cell comes to those that are there
    engine::callback<void()> merged;           // and two are gone

    std::size_t size() const { return cells_.size(); }
    int count(int level) const;

    bool touch_ground(const engine::touch_event& e);  // beside the cells: the whole dish moves
    void let_drift();                          // also those that rest

    // Boosters
    void zoom_out(bool on);
    void attract(bool on);                     // to the middle of the view
    void multiply(bool on);                    // new cells all the time
    void evolve();                             // all of the first level

    void pause(bool flag) override;
    const char* kind() const override { return "dish"; }

private:
    enum class origin { start, spawned, merged, evolved };
    void create_cell(engine::point at, int level, origin from);
    void burst(const cell& around, bool with_stars);
    void remove_cell(cell& gone);
    engine::point choose(std::vector<engine::point> places) const;
    void spawn(engine::point from, bool near); // near that place, or away from it

    void add_medium();
    void add_specks();
    void fill();

    void step();
    void push_apart();
    void merge(cell& one, cell& other);

    void remind();
    std::vector<engine::point> nearest_pair(bool in_view) const;
    std::vector<engine::point> way_to_pull() const;
    bool touch_cell(cell& touched, const engine::touch_event& e);
    void drop();
    void cash_in(cell& king);

    engine::physics_world world_;
    camera camera_{*this};
    std::vector<engine::ref<cell>> cells_;
    engine::ref<cell> dragged_;
    engine::point finger_;                     // that drags it
    bool has_merged_ = false;                  // by dragging
    int helpless_ = 0;                         // seconds
    engine::play_id moving_sound_;
};

}  // namespace merging
