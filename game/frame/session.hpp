// The small record of the player's switches and the install's time stamps, read first at every start.
// Change its fields in place and call `utils::saveSession()` right after; progress lives in `lib_database`, not here.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/events.hpp"
#include "game/frame/record.hpp"

struct session_record {
    using seconds = std::int64_t;  // since 1970

    bool music = false, sound = false;
    std::optional<double> music_volume, sound_volume;  // 0 to 1; absent: 1
    bool notifications = false, gpgs = false, video_ads = false;
    std::optional<seconds> first_run, welcome_time;
    bool intro_unseen = false;              // the next start is the first once more
    std::optional<int> language_index;                // from 1, in `def_languages`

    bool christmas_enabled = false;         // the season is on
    bool christmas_items_enabled = false;   // a season has been on at some time; stays on
    bool christmas_disabled_by_user = false;

    engine::json active_days;               // a whole number, or "time_manipulated" once the clock was set back
    std::optional<std::string> last_active_day;  // "20261224"
    std::optional<seconds> last_active_time;
    std::optional<int> first_day_rate;

    bool adid_removed = false, notifications_was_requested = false, notifications_alert_shown = false;
    std::optional<bool> coppa;              // absent: nobody has asked
    std::optional<int> choosen_colorbook;   // absent: 1
    std::optional<int> math_difficulty;     // 1 to 5; absent: 2
    std::optional<seconds> last_video_time;
    std::optional<int> video_reward_amount;

    engine::json others = engine::json::object();  // what the file holds besides; kept as it is

    RECORD_FIELDS(music, sound, music_volume, sound_volume, notifications, gpgs, video_ads, first_run, welcome_time,
                  language_index, christmas_enabled, christmas_items_enabled, christmas_disabled_by_user, active_days,
                  last_active_day, last_active_time, first_day_rate, adid_removed, notifications_was_requested,
                  notifications_alert_shown, coppa, choosen_colorbook, math_difficulty, last_video_time,
                  video_reward_amount, intro_unseen);
};

inline session_record session;
inline bool is_first_run = false;  // nobody has seen the hall's intro, which clears it

void load_session();  // or makes a new one

namespace utils {
void saveSession();
}
