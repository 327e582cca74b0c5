#include "game/minigames/crossy/bush_lane.hpp"

#include "engine/clock.hpp"

namespace crossy {

using engine::random_int;

bush_lane::bush_lane(run_state& run, int max_size)
    : lane(run, 1 + random_int(1, max_size)),
      squares_(static_cast<std::size_t>(lane_size * run.column_count), open) {
    const int half = (run.column_count - 1) / 2;
    set_bush_path(random_int(2, half));
    set_bush_path(random_int(half, run.column_count - 1));
    for (int row = 2; row <= lane_size; ++row)
        for (int column = 1; column <= run.column_count; ++column)
            if (squares_[index(row, column)] == open && random_int(1, 2) == 1) plant(row, column);
    birds_.start("froggy_bird_chirp", rows_to(run.player_row), -1);
}

std::size_t bush_lane::index(int row, int column) const {
    return static_cast<std::size_t>((row - 1) * run_.column_count + column - 1);
}

// From square to square, upwards, in some rows after a step aside; never along the edges.
void bush_lane::set_bush_path(int column) {
    squares_[index(1, column)] = path;
    for (int row = 2; row <= lane_size; ++row) {
        if (column > 2 && random_int(1, 10) > 7) --column;
        else if (column < run_.column_count - 1 && random_int(1, 10) > 7) ++column;
        squares_[index(row - 1, column)] = squares_[index(row, column)] = path;
    }
}

void bush_lane::plant(int row, int column) {
    const auto& def = run_.def;
    const auto& looks = def.christmas && random_int(1, 100) < 10 ? def.snowmen : def.bushes;
    squares_[index(row, column)] = bush;
    auto& made = add_image(one_of(looks), *front);
    made.x = run_.column_x(column), made.y = row_y(row);
    made.set_scale(std::min(run_.cell_width, run_state::row_height) / looks.front().width);
}

foothold bush_lane::land(int row, int column, float) const {
    return {.outcome = squares_[index(row, column)] == bush ? foothold::blocked : foothold::safe};
}

void bush_lane::hear_from(int player_row) { birds_.hear_from(rows_to(player_row)); }

}  // namespace crossy
