/*
 * Builds a river of one bank row and the water rows beyond it, keeps its floats moving and tells
 * where a jump ends. Row 1 is the bank and has no entry in rows_, so row n is found at rows_[n -
 * 2], as either stones or a stream. The constructor runs the streams in through flow, which
 * update_lane then calls for each of them. land and speed read the same rows: the one gives a
 * foothold, the other the drift.
 */
#include "game/minigames/crossy/water_lane.hpp"

#include <cmath>
#include <limits>

#include "engine/clock.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minigames/crossy/floating_obstacle.hpp"

namespace crossy {

using engine::random_int;

water_lane::water_lane(run_state& run, int max_size) : lane(run, 1 + random_int(1, max_size)) {
    add_water();
    float direction = random_int(1, 2) == 1 ? 1 : -1;
    for (int row = 2; row <= lane_size; ++row) {
        // Two rows of stones never follow each other. Streams alternate in direction even across a
        // row of stones, since the sign is turned only when a stream is made.
        const bool after_stones = !rows_.empty() && std::holds_alternative<stones>(rows_.back());
        if (!after_stones && random_int(1, 2) == 1) {
            rows_.emplace_back(add_stones(row));
            continue;
        }
        const float speed = direction * float(random_int(85, 115)) / 100;
        direction = -direction;
        rows_.emplace_back(stream{one_of(run.def.floats), moving_row(row, speed, run.edge() + 75)});
    }
    // Only now, as rows_ no longer grows: a growing vector moves its streams, and the callback
    // refers to one by address.
    for (auto& row : rows_)
        if (auto* moving = std::get_if<stream>(&row)) moving->row.run_in([&] { flow(*moving); });
    river_.start("froggy_river_sound", rows_to(run.player_row), -1);
}

// ---- what is seen --------------------------------------------------------------------------------------------------

void water_lane::add_water() {
    const auto& def = run_.def;
    // With lane_size 3 there are two rows of water: two row heights and 4 points tall, centred 1.5
    // row heights above the origin of the lane.
    const float width = run_.screen.width(), height = run_state::row_height * float(lane_size - 1) + 4;
    const float middle = -run_state::row_height / 2 * float(lane_size), bank = height / 2 + 3.5f;
    add_image({.image = def.file("river"), .width = width, .height = height, .y = middle}, *this);

    add_group("waves_back"), add_group("waves_front");
    for (int row = 2; row <= lane_size; ++row) add_river_waves(row);
    // The two sets of waves take turns.
    const auto fade = [this](const char* waves, float from, float to) {
        groups[waves]->alpha = from;
        create_transition(waves, *groups[waves], {.alpha = to, .time = 2500, .shape = engine::easings::continuous_loop,
                                                  .iterations = 0});
    };
    fade("waves_back", 1, 0), fade("waves_front", 0, 1);

    for (const float side : {-1.f, 1.f}) {   // far, near
        const float turned = side < 0 ? 0 : 180;
        add_image({.image = def.file("water_white"), .width = width, .height = 35, .y = middle + side * (bank - 6.5f),
                   .rotation = turned, .alpha = 0.9f, .filter = "filter.custom.river_waves",
                   .filter_params = {{"amount", -side * 0.01f}, {"intensity", 16}, {"speed", 2}}}, *this);
        add_image({.image = def.seasonal_file("river_edge"), .width = width, .height = 13, .y = middle + side * bank,
                   .rotation = turned}, *this);
    }
}

// Masked where they would lap over the banks.
void water_lane::add_river_waves(int row) {
    constexpr float length = 166, shift = length / 4;
    // One more than fills the width, because the back set starts a quarter length further left. A
    // width of 480 needs 4: three would end about 107 points short of the right edge.
    const int count = 1 + static_cast<int>(std::ceil(run_.screen.width() / length));
    utils::thumb_mask_options mask{.scale_x = 2, .scale_y = 1.5f};
    // A single row touches both banks and gets a lower mask; otherwise the mask moves up from the
    // near bank or down from the far one.
    if (lane_size == 2) mask.scale_y = 1.2f;
    else mask.offset_y = row == 2 ? -10 : 10;
    const bool at_bank = row == 2 || row == lane_size;
    for (int i = 0; i < count; ++i)
        for (const auto& [waves, aside] : {std::pair{"waves_back", -shift}, {"waves_front", shift}}) {
            auto& wave = add_image({.image = run_.def.file("river_flow"), .width = length, .height = 87,
                                    .x = float(i) * length - run_.edge() + aside, .y = row_y(row)}, *groups[waves]);
            if (at_bank) utils::set_thumb_mask(wave, dirs_def::fridge + "fridge_mask", mask);
        }
}

water_lane::stones water_lane::add_stones(int row) {
    stones columns;
    // Stones stand 3 or 4 columns apart, for instance at 1, 4 and 8, which leaves 2 or 3 columns
    // of water between.
    for (int column = random_int(0, 2); column <= run_.column_count; column += 2 + random_int(1, 2)) {
        columns.push_back(column);
        auto& stone = add_image(run_.def.stone, *this);
        stone.x = run_.column_x(column), stone.y = row_y(row);
        stone.set_scale(float(random_int(85, 100)) / 100);
    }
    return columns;
}

// ---- what swims ----------------------------------------------------------------------------------------------------

void water_lane::update_lane() {
    for (auto& row : rows_)
        if (auto* moving = std::get_if<stream>(&row)) flow(*moving);
}

void water_lane::flow(stream& along) {
    along.row.move();
    if (!along.row.is_due()) return;
    // Set before room is checked: a float that finds no room is left out until the next turn, not
    // tried again each step.
    along.row.wait = 200.0 * random_int(4, 12);
    if (along.row.has_room(along.kind.gap))
        along.row.add(add<floating_obstacle>(run_.def, along.kind), row_y(along.row.row));
}

float water_lane::speed(int row) const {
    const auto* moving = row > 1 ? std::get_if<stream>(&rows_[std::size_t(row - 2)]) : nullptr;
    return moving ? moving->row.speed : 0;
}

void water_lane::hear_from(int player_row) { river_.hear_from(rows_to(player_row)); }

// On the nearest place of whatever he touches with a part of his feet.
foothold water_lane::land(int row, int column, float x) const {
    if (row == 1) return {};
    if (const auto* dry = std::get_if<stones>(&rows_[std::size_t(row - 2)]))
        return {.outcome = std::ranges::find(*dry, column) != dry->end() ? foothold::safe : foothold::drowned};

    const auto& moving = std::get<stream>(rows_[std::size_t(row - 2)]);
    foothold found{.outcome = foothold::drowned};
    float nearest = std::numeric_limits<float>::infinity();
    for (const auto& thing : moving.row.things()) {
        // With a half_width of 40 and a player_half_width of 10 he must be less than 40 from its
        // middle.
        if (std::abs(thing->x - x) >= 0.75f * thing->half_width + run_state::player_half_width) continue;
        for (const float place : moving.kind.snap_points) {
            const float away = std::abs(thing->x + place - x);
            if (away >= nearest) continue;
            nearest = away;
            // The new value replaces drowned by the default outcome. A touched float without snap
            // points would leave him drowned.
            found = {.x = thing->x + place, .drift = moving.row.speed,
                     .raft = dynamic_cast<floating_obstacle*>(thing.get())};
        }
    }
    return found;
}

}  // namespace crossy
