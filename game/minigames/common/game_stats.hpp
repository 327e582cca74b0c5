// The results of a game without end: its best and last run, and its highest score. One file for each game.
#pragma once

#include <string>

#include "game/frame/record.hpp"

struct game_stats {
    int best = 0, last = 0;              // as the game counts its runs
    int score = 0;                       // the highest ever
    bool new_highscore = false;          // until the room has shown it

    RECORD_FIELDS(best, last, score, new_highscore);
    static game_stats load(const std::string& file);
    void save(const std::string& file) const;
};
