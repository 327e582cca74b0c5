/*
 * Builds a road with a crossing and keeps its rows filled with traffic. drive() is the one step
 * for a row: it moves the row and, when the wait is over and there is room, adds a vehicle. The
 * constructor runs it many times over to fill the rows, and update_lane once per step. The one
 * sledge and the time of the next are shared through run_state by all roads.
 */
#include "game/minigames/crossy/road_lane.hpp"

#include <limits>

#include "engine/clock.hpp"
#include "game/minigames/crossy/vehicle.hpp"

namespace crossy {

using engine::random_int;

road_lane::road_lane(run_state& run, int max_size) : lane(run, 1 + 2 * random_int(1, max_size)) {
    // With 13 columns the middle is 7 and most is 4, so the crossing lies in columns 3 to 11. All
    // carriageways of this road share it.
    const int most = (run.column_count - 4) / 2, crossing = run.middle_column() + random_int(-most, most);
    for (int row = 2; row < lane_size; row += 2) add_carriageway((row_y(row) + row_y(row + 1)) / 2 - 1, crossing);
    for (int row = 2; row <= lane_size; ++row) {
        const float side = random_int(1, 2) == 1 ? 1 : -1;
        rows_.emplace_back(row, side * float(random_int(125, 325)) / 100, run.edge() + 75);
        // On a screen 480 points wide, a speed of 2 makes 240 steps. What drive answers is dropped
        // here, so these vehicles arrive without a call to sound().
        rows_.back().run_in([this] { drive(rows_.back()); });
    }
}

void road_lane::add_carriageway(float y, int crossing_column) {
    const auto& def = run_.def;
    const float crossing = run_.column_x(crossing_column);
    add_image({.image = def.file("road"), .width = run_.screen.width(), .height = 100, .y = y}, *this);
    add_image({.image = def.file("road_crossing"), .width = 75, .height = 60, .x = crossing, .y = y}, *this);
    // 37.5 + 10 + 12 = 59.5: the first dash begins 10 points beyond the crossing's edge.
    constexpr float dash = 24, first = 75 / 2.f + 10 + dash / 2;  // from the middle of the crossing
    for (const float side : {-1.f, 1.f})
        for (float away = first; side * crossing + away < run_.edge() + dash; away += run_.cell_width)
            add_image({.image = def.file("road_line"), .width = dash, .height = 7, .x = crossing + side * away, .y = y},
                      *this);
}

// ---- traffic -------------------------------------------------------------------------------------------------------

void road_lane::update_lane() {
    constexpr double between_sledges = 1500;
    // Put off anew in each step while a sledge is about, so the 1500 ms count from when it has
    // gone.
    if (run_.sledge) run_.next_sledge = engine::clock::game_ms() + between_sledges;
    for (auto& row : rows_)
        if (auto* next = drive(row)) next->sound(rows_to(run_.player_row, row.row));
}

vehicle* road_lane::drive(moving_row& row) {
    row.move();
    if (!row.is_due()) return nullptr;
    // Drawn before the test for room: a vehicle that doesn't fit loses its turn, and the next try
    // comes 2300 to 2600 ms later.
    row.wait = 100.0 * random_int(23, 26);
    const bool is_truck = random_int(1, 4) == 1;
    constexpr float apart = 15;
    if (!row.has_room((is_truck ? run_.def.trucks : run_.def.cars).gap + apart)) return nullptr;
    vehicle& next = next_vehicle(is_truck, row.row);
    const float towards_its_pair = row.row % 2 == 0 ? -3 : 4;
    row.add(next, row_y(row.row) + towards_its_pair);
    return &next;
}

vehicle& road_lane::next_vehicle(bool is_truck, int row) {
    const bool sledge_allowed = run_.def.christmas && !run_.sledge && engine::clock::game_ms() >= run_.next_sledge;
    // A sledge takes the place of a truck, and only fewer than five rows from the hero.
    if (is_truck && sledge_allowed && rows_to(run_.player_row, row) < 5) {
        auto& made = front->add<sledge>(run_.def);
        run_.sledge = made;
        return made;
    }
    return front->add<vehicle>(one_of((is_truck ? run_.def.trucks : run_.def.cars).looks));
}

bool road_lane::collision_check(int row, float x) const {
    return row > 1 && rows_[static_cast<std::size_t>(row - 2)].hits(x);
}

float road_lane::speed(int row) const { return row > 1 ? rows_[static_cast<std::size_t>(row - 2)].speed : 0; }

void road_lane::spare(int row, float x) {
    auto& traffic = rows_[static_cast<std::size_t>(row - 2)];
    const auto* guilty = traffic.hits(x);
    // Counting down from infinity never ends, so nobody new comes into this row. The one that hit
    // him drives on while the others fade.
    traffic.wait = std::numeric_limits<double>::infinity();
    for (auto& thing : traffic.things())
        if (thing != guilty) thing->create_transition("fade", *thing, {.alpha = 0, .time = 1000});
}

void road_lane::hear_from(int player_row) {
    for (auto& row : rows_)
        for (auto& thing : row.things())
            dynamic_cast<vehicle&>(*thing).noise.hear_from(rows_to(player_row, row.row));
}

}  // namespace crossy
