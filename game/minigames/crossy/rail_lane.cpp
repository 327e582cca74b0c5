/*
 * Lays a track on each row but the first and runs trains over them. In a step update_lane moves
 * the tracks; when a train has left, a pause is drawn, and once that is over send_train puts a new
 * moving_row in the old one's place. collision_check and speed answer from the same tracks, where
 * row 2 has index 0.
 */
#include "game/minigames/crossy/rail_lane.hpp"

#include "engine/clock.hpp"
#include "game/minigames/crossy/train.hpp"

namespace crossy {

using engine::random_int;

rail_lane::rail_lane(run_state& run, int max_size) : lane(run, 1 + random_int(1, max_size)) {
    for (int row = 2; row <= lane_size; ++row) {
        add_image({.image = run.def.file("train_tracks"), .width = run.screen.width(), .height = 40, .y = row_y(row)},
                  *this);
        tracks_.emplace_back(row, 0, 0).wait = random_int(1, 3000);
    }
}

// Nobody drives over a hero who has lost his last heart.
void rail_lane::update_lane() {
    for (auto& track : tracks_) {
        const bool was_taken = !track.things().empty();
        track.move();
        if (!track.things().empty()) continue;
        if (was_taken) track.wait = random_int(2000, 5000);
        if (track.is_due() && run_.hearts_left > 0) send_train(track);
    }
}

void rail_lane::send_train(moving_row& track) {
    auto& next = front->add<train>(one_of(run_.def.trains));
    next.noise.start("froggy_train_sound_" + std::to_string(random_int(1, 2)), rows_to(run_.player_row, track.row));
    const float side = random_int(1, 2) == 1 ? 1 : -1;
    // A fresh row, since each train has its own speed and length. Its nose starts 15 points
    // outside the screen, and it is gone once its tail is half_width + 50 points past the other
    // edge.
    track = moving_row(track.row, side * float(random_int(250, 500)) / 100, run_.edge() + next.half_width + 15,
                       next.half_width + 35);
    track.add(next, row_y(track.row) - 1);
}

bool rail_lane::collision_check(int row, float x) const {
    return row > 1 && tracks_[static_cast<std::size_t>(row - 2)].hits(x);
}

float rail_lane::speed(int row) const { return row > 1 ? tracks_[static_cast<std::size_t>(row - 2)].speed : 0; }

void rail_lane::hear_from(int player_row) {
    for (auto& track : tracks_)
        for (auto& thing : track.things()) dynamic_cast<train&>(*thing).noise.hear_from(rows_to(player_row, track.row));
}

}  // namespace crossy
