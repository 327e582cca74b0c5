// Leaderboards, achievements, events and saved games of the play store's game service, for a player who has signed in.
// What came of a call is told by the global event "gameServicesEvent" {action, status: "true" | "false", real_name, value}.
#pragma once

#include <string>

#include "engine/events.hpp"
#include "game/frame/hook.hpp"

namespace lib_gpgs {

using engine::json;

void load();                                    // starts it a moment later
bool init();                                    // false: this store has no such service
void login(bool user_initiated = false);
void logout();
bool is_connected(bool report = false);         // report: tells it as an event, too

struct leaderboard_options {
    bool friends_only = false;
    std::string time_span = {};                 // "all time", "weekly" or "daily"
};
void show_leaderboard(const std::string& leaderboard_id = {}, const leaderboard_options& options = {});  // "": all of them
void submit_leaderboard_score(const std::string& leaderboard_id, const json& score, const std::string& label = {});

// `steps`: a number or a text that reads as one; anything else is 1.
void show_achievements();
void increment_achievement(const std::string& achievement_id, const json& steps = 1, const std::string& label = {});
void unlock_achievement(const std::string& achievement_id, const std::string& label = {});
void load_achievements(bool reload = false);    // reload: not those that the service remembers
void submit_event(const std::string& event_id, const json& steps = 1, const std::string& label = {});

// A guarded save says nothing, and never replaces that of a player on a higher level.
void show_snapshots_dialog(const std::string& title = "My Savegames");
bool save_snapshot(const std::string& filename, const std::string& data, const std::string& description, bool guarded = false);
void open_snapshot(const std::string& filename, bool check = false);
void load_snapshots(bool reload = false);
bool delete_snapshot(const std::string& filename);

// A number or a text that reads as one; null: none is known.
inline hook<json(const std::string& saved)> level_of_save;
inline hook<json()> level_of_player;

}  // namespace lib_gpgs
