/*
 * Fits the grid of the field to the screen and converts between its columns and rows and places on
 * the screen.
 */
#include "game/minigames/crossy/crossy_run.hpp"

#include <algorithm>
#include <cmath>

namespace {

// An odd count gives a middle column: 16:9 (1.78) gets 13 columns, 4:3 gets 11.
int columns_of(const engine::box& screen) {
    const float shape = screen.width() / screen.height();
    return shape > 2 ? 17 : shape > 1.8f ? 15 : shape > 1.4f ? 13 : 11;
}

}  // namespace

crossy_run::crossy_run(const engine::box& screen, bool christmas)
    : screen(screen), def(christmas), column_count(columns_of(screen)),
      cell_width(screen.width() / static_cast<float>(column_count)) {}

int crossy_run::column_at(float x) const {
    return std::clamp(middle_column() + static_cast<int>(std::lround(x / cell_width)), 1, column_count);
}

// Reckoned in double and narrowed at the end, so high rows lose no precision.
float crossy_run::row_y(int row) const {
    const float first = screen.centre().y + 3 * row_height;
    return static_cast<float>(first + scrolled - double(row_height) * (row - 1));
}
