// The score of the running game, on a medal in the upper right corner. It keeps the highest score up to date.
#pragma once

#include "game/display/game_object.hpp"
#include "game/minigames/common/game_stats.hpp"

namespace engine {
class text;
}

class running_score : public game_object {
public:
    explicit running_score(game_stats& stats);
    void add_score(int points);
    int get_current_score() const { return score_; }
    bool beats_record() const { return highscore_particles_played_; }

    const char* kind() const override { return "running_score"; }

private:
    void show();

    game_stats& stats_;
    int score_ = 0;
    bool highscore_particles_played_;    // or there was no record to beat
    engine::ref<engine::text> text_;
};

// To analytics, as the game's name and the score rounded up: 37 is "40", 151 is "200". Below 50 the steps are `finest`.
void log_score(const std::string& game, int score, int finest = 10);
