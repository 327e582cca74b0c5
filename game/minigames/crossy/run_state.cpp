/*
 * Works out the squares of the field: columns from the shape of the screen, and places from rows
 * and columns.
 */
#include "game/minigames/crossy/run_state.hpp"

#include <algorithm>
#include <cmath>

namespace crossy {

namespace {

int columns_of(const engine::box& screen) {
    const float shape = screen.width() / screen.height();
    // A 16:9 screen has about 1.78 and gets 13.
    return shape > 2 ? 17 : shape > 1.8f ? 15 : shape > 1.4f ? 13 : 11;
}

}  // namespace

run_state::run_state(const engine::box& screen, bool christmas)
    : screen(screen), def(christmas), column_count(columns_of(screen)),
      cell_width(screen.width() / static_cast<float>(column_count)) {}

int run_state::column_at(float x) const {
    return std::clamp(middle_column() + static_cast<int>(std::lround(x / cell_width)), 1, column_count);
}

float run_state::row_y(int row) const {
    constexpr float whole = 28;                  // from the screen's edge: all of the hero can be seen
    // With the centre at 160 and y_max at 320, 304 is cut to 292; row 2 then starts at 244.
    const float first = std::min(screen.centre().y + 3 * row_height, screen.y_max - whole);
    return static_cast<float>(first + scrolled - double(row_height) * (row - 1));
}

}  // namespace crossy
