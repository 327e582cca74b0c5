// What lies in one of the nursery's three hatching places: an egg, a pet that is being raised, or nothing. The
// player's progress keeps a record for each; the incubators are built from it, and whoever sells an egg puts one
// there.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "game/frame/record.hpp"

// Of a pet that is ill: the need, the family of clips that shows it, and what it wears meanwhile.
struct medical_need {
    std::string name, animation, skin;
    RECORD_FIELDS(name, animation, skin);
};

struct minis_data {
    int mini_id = 0;
    std::int64_t start_time = 0;           // seconds since 1970
    std::int64_t duration = 0;             // seconds from there until it is ripe; shorter when the player speeds it up
    bool first_time = true;                // no incubator has shown the egg yet
    bool egg_hatched = false;
    int food = 0, beauty = 0, toy = 0, medical = 0;                // wishes of each kind that came true
    std::string current_wish, previous_wish_type;                  // empty: none
    std::optional<medical_need> medical_wish_type;
    bool finished_mini_with_potion = false;

    bool is_ripe() const;

    RECORD_FIELDS(mini_id, start_time, duration, first_time, egg_hatched, food, beauty, toy, medical, current_wish,
                  previous_wish_type, medical_wish_type, finished_mini_with_potion);
};

// How much play the pet has taken since it hatched, in the same record; see play_time_log.hpp.
struct play_time {
    std::optional<double> hatched_time;    // game clock, ms; until the player leaves
    std::optional<double> time_needed;     // ms, of earlier visits
    std::optional<int> visits_needed, sessions_needed;             // absent: the first one

    RECORD_FIELDS(hatched_time, time_needed, visits_needed, sessions_needed);
};

namespace hatching_places {

constexpr int count = 3;                   // numbered from 1

std::optional<minis_data> read(int place);
void store(int place, minis_data data);    // in the file a second later
void clear(int place);
play_time read_play_time(int place);
void store(int place, play_time time);

int free_place();                          // the first one; 0: all are taken
// A new egg, which begins to hatch now. To sell one, do it inside of `economy::buy`. Without `duration` it takes the
// time of its kind.
void place_egg(int place, int mini_id, std::optional<std::int64_t> duration = {});

}  // namespace hatching_places
