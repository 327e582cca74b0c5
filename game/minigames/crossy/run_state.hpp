// What the lanes, the hero and the rules of one run know in common: the squares of the field, how far it has scrolled,
// and where the hero stands. Rows count upwards from 1, where he starts; x counts from the middle of the screen.
#pragma once

#include "game/minigames/crossy/definitions.hpp"

namespace crossy {

enum class direction { front, back, left, right };
struct hop {
    int rows, columns;
    float rotation;                      // of who looks there
};
constexpr hop hops[] = {{1, 0, 0}, {-1, 0, 180}, {0, -1, -90}, {0, 1, 90}};  // by direction

struct run_state {
    static constexpr float row_height = 48, player_half_width = 18;
    static constexpr int first_lane_row = 5;  // below it lies plain meadow

    run_state(const engine::box& screen, bool christmas);

    const engine::box screen;
    const definitions def;
    const int column_count;              // odd: one is in the middle
    const float cell_width;

    double scrolled = 0;                 // points, downwards
    bool is_scrolling = false;
    bool waits_for_player = false;       // scrolls him no further down than two rows above the lower edge
    int next_row = first_lane_row - 1;   // the highest that is taken
    int player_row = 1;
    int top_row = 0;                     // the highest that a hop has led to
    int hearts_left = 3;
    int current_level = 0;               // of `def.levels`
    engine::ref<engine::display_object> sledge;  // only one at a time …
    double next_sledge = 0;              // … and the next one from this game time on, ms

    int middle_column() const { return column_count / 2 + 1; }
    float column_x(int column) const { return static_cast<float>(column - middle_column()) * cell_width; }
    int column_at(float x) const;        // the nearest one
    float row_y(int row) const;          // where it is now, content coordinates
    float edge() const { return screen.width() / 2; }
    const definitions::level& level() const { return def.levels[static_cast<std::size_t>(current_level)]; }
};

}  // namespace crossy
