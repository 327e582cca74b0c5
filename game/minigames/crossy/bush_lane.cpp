/*
 * Lays out a wood as a grid of squares: two random paths are marked first, then about half of the
 * squares still open get a bush. Landing and the search for a way on read the same grid, so what
 * is drawn and what blocks the hero agree.
 */
#include "game/minigames/crossy/bush_lane.hpp"

#include "engine/clock.hpp"

namespace crossy {

using engine::random_int;

bush_lane::bush_lane(run_state& run, int max_size)
    : lane(run, 1 + random_int(1, max_size)),
      squares_(static_cast<std::size_t>(lane_size * run.column_count), open) {
    // With 11 columns half is 5: one path begins in columns 2 to 5, the other in 5 to 10, so they
    // may meet. Both must be marked before planting, which spares them.
    const int half = (run.column_count - 1) / 2;
    set_bush_path(random_int(2, half));
    set_bush_path(random_int(half, run.column_count - 1));
    // The first row is left out, as it has to stay free.
    for (int row = 2; row <= lane_size; ++row)
        for (int column = 1; column <= run.column_count; ++column)
            if (squares_[index(row, column)] == open && random_int(1, 2) == 1) plant(row, column);
    birds_.start("froggy_bird_chirp", rows_to(run.player_row), -1);
}

// Both count from 1: with 11 columns, row 2 and column 3 give 11 + 2 = 13. Nothing is checked
// here, so callers must stay within the lane.
std::size_t bush_lane::index(int row, int column) const {
    return static_cast<std::size_t>((row - 1) * run_.column_count + column - 1);
}

// From square to square, upwards, in some rows after a step aside; never along the edges.
void bush_lane::set_bush_path(int column) {
    squares_[index(1, column)] = path;
    for (int row = 2; row <= lane_size; ++row) {
        if (column > 2 && random_int(1, 10) > 7) --column;
        else if (column < run_.column_count - 1 && random_int(1, 10) > 7) ++column;
        // The square below is marked too, or a step aside would leave the path joined only at a
        // corner, and nobody hops diagonally.
        squares_[index(row - 1, column)] = squares_[index(row, column)] = path;
    }
}

void bush_lane::plant(int row, int column) {
    const auto& def = run_.def;
    const auto& looks = def.christmas && random_int(1, 100) < 10 ? def.snowmen : def.bushes;
    squares_[index(row, column)] = bush;
    auto& made = add_image(one_of(looks), *front);
    made.x = run_.column_x(column), made.y = row_y(row);
    // The first picture of the list sets the scale for all of them.
    made.set_scale(std::min(run_.cell_width, run_state::row_height) / looks.front().width);
}

foothold bush_lane::land(int row, int column, float) const {
    return {.outcome = squares_[index(row, column)] == bush ? foothold::blocked : foothold::safe};
}

// The first hop of the shortest way through.
direction bush_lane::way_on(int row, int column) const {
    // A breadth-first search: reached is the queue, and each place carries the hop with which its
    // route began. Among equally short routes the order of the directions decides, front first. On
    // the last row, or if there is no way, the answer is front.
    struct place {
        int row, column;
        direction first;
    };
    std::vector<place> reached;
    std::vector<bool> known(squares_.size());
    const auto reach = [&](const place& at) {
        if (at.row < 1 || at.column < 1 || at.column > run_.column_count) return;
        const auto here = index(at.row, at.column);
        if (squares_[here] == bush || known[here]) return;
        known[here] = true;
        reached.push_back(at);
    };
    reach({row, column, direction::front});
    for (std::size_t next = 0; next < reached.size(); ++next) {
        // A copy, because reach() appends to the vector and may move its elements.
        const place at = reached[next];
        if (at.row == lane_size) return at.first;
        for (const auto way : {direction::front, direction::left, direction::right, direction::back}) {
            const hop& to = hops[int(way)];
            reach({at.row + to.rows, at.column + to.columns, next == 0 ? way : at.first});
        }
    }
    return direction::front;
}

void bush_lane::hear_from(int player_row) { birds_.hear_from(rows_to(player_row)); }

}  // namespace crossy
