/*
 * Passes requests to the play store's plug-in and turns its answers into "gameServicesEvent".
 * Nothing but init gets through before init has succeeded: login tests the flag itself, and the
 * calls that need a player go through is_connected. Arguments are checked before the plug-in is
 * asked; its answers come to handlers, and an outcome that is to be reported goes through tell.
 * Saved games are opened first, whether they are to be read, replaced or deleted.
 */
#include "game/services/lib_gpgs.hpp"

#include <functional>

#include "engine/timers.hpp"
#include "game/frame/plugins.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/frame/utils/numbers.hpp"

namespace lib_gpgs {
namespace {

using handler = std::function<void(const json& result)>;

struct state : engine::mortal {
    // `initializing` covers the time until the plug-in answers, so that a second init doesn't ask
    // again. After a failure both are false and init may be tried once more.
    bool initialized = false, initializing = false;
    engine::timer autoinit_timer;
};

state& module() {
    static state only;
    return only;
}

template <class... Values>
void log(const Values&... values) {
    utils::print_debug("LIB_GPGS", values...);
}

plugins::plugin* service() { return tavrin_settings.targetPlatform == "play" ? plugins::find("plugin.tavrin.gpgs") : nullptr; }

// Uses service() untested: callers come here only after init has found the plug-in or is_connected
// has asked it.
void ask_gpgs(std::string_view operation, const json& arguments = json::object(), handler then = [](const json&) {}) {
    service()->call(operation, arguments, std::move(then));
}

// Every result says whether it is an error, and then why.
bool succeeded(const json& result, std::string_view complaint) {
    // An answer that isn't an object counts as an error, which also keeps value() from throwing on
    // it.
    const bool error = !result.is_object() || result.value("error", false);
    if (error) log(complaint, result);
    return !error;
}

// What an event says besides how it went.
json payload(const std::string& label, const json& value = {}) {
    // An empty label or a null value leaves its field out, but 0 still counts as a value: a score
    // of 250 without a label gives a `value` and no `real_name`.
    json fields = json::object();
    if (!label.empty()) fields["real_name"] = label;
    if (!value.is_null()) fields["value"] = utils::as_text(value);
    return fields;
}

// Works on its own copy of the fields and writes action and status last, so these two win over
// fields of the same name. The status is a text, not a boolean.
void tell(std::string_view action, bool status, json fields = json::object()) {
    fields["action"] = action, fields["status"] = status ? "true" : "false";
    engine::events::dispatch({"gameServicesEvent", std::move(fields)});
}

// Without a player `action` has failed; an empty one tells nobody.
bool has_player(std::string_view action = {}, const json& fields = json::object()) {
    if (is_connected()) return true;
    log("User not signed in");
    if (!action.empty()) tell(action, false, fields);
    return false;
}

// A missing argument is only logged, whereas a missing player can be told as an event.
bool is_given(const std::string& value, std::string_view name) { return !value.empty() || (log("missing", name), false); }

// Zero, negative numbers and NaN all fail the comparison.
bool is_positive(double steps) { return steps > 0 || (log("Steps value shoud be a positive number."), false); }

void on_login(std::string_view action, const json& result) {
    if (!result.is_object() || result.value("name", "") != "login") return;
    const std::string phase = result.value("phase", "");
    // Tested before the error check, so that a player who cancels is told with the label
    // "user_canceled_signin" even if the answer is marked as an error as well.
    if (phase == "cancelled") tell(action, false, payload("user_canceled_signin"));
    else if (!succeeded(result, "Error logging in:")) tell(action, false);
    else if (phase == "logged in") tell(action, true);
    else if (phase == "logged out") tell("user_logout", true);
}

// ---- saved games: {contents, description} ----

void open(const std::string& filename, bool create, std::function<void(const json* snapshot)> then) {
    // `then` gets a pointer into the answer, valid only while it runs, so it must copy what it
    // wants to keep. Null stands for a failed opening and for an answer without a usable snapshot
    // alike.
    ask_gpgs("open_snapshot", {{"filename", filename}, {"create", create}}, [then](const json& result) {
        const bool opened = succeeded(result, "Error opening snapshot");
        const auto snapshot = opened ? result.find("snapshot") : result.end();
        if (opened && snapshot == result.end()) log("No snapshot returned!");
        then(opened && snapshot != result.end() && snapshot->is_object() ? &*snapshot : nullptr);
    });
}

bool is_of_higher_level(const json& snapshot) {
    const std::string contents = snapshot.value("contents", "");
    const auto saved = contents.empty() ? std::nullopt : utils::as_number(level_of_save(contents));
    const auto own = utils::as_number(level_of_player());
    // Both levels must be readable for the saved game to be protected. Saved 15 against own 12 is
    // true, 15 against 15 is false, and an unknown level on either side lets the new save through.
    return saved && own && *own < *saved;
}

}  // namespace

void load() {
    module().autoinit_timer = engine::start_timer(module(), 100, [] { init(); });
}

// True doesn't mean ready, only that the service exists; login is refused until the handler below
// has set `initialized`.
bool init() {
    if (!service()) return log("GPGS not available for current platform:", tavrin_settings.targetPlatform), false;
    if (module().initialized || module().initializing) return log("Already initialized or init in progress"), true;
    module().initializing = true;
    ask_gpgs("set_debug_mode", {{"on", tavrin_settings.debug}});
    ask_gpgs("init", {}, [](const json& result) {
        module().initialized = succeeded(result, "Initialization error");
        module().initializing = false;
    });
    return true;
}

void login(bool user_initiated) {
    if (!module().initialized) return log("not initialized");
    if (is_connected()) return log("USER ALREADY LOGGED IN");
    // Both are string literals, so the handler can keep the bare pointer until the answer comes.
    const char* const action = user_initiated ? "user_signin" : "signin";
    ask_gpgs("login", {{"user_initiated", user_initiated}}, [action](const json& result) { on_login(action, result); });
}

void logout() {
    if (!is_connected()) return log(module().initialized ? "USER NOT LOGGED IN" : "not initialized");
    ask_gpgs("logout");
    // Told at once, without waiting for the plug-in's answer.
    tell("signout", true);
}

bool is_connected(bool report) {
    // The order matters: the plug-in is asked only after init has succeeded. It is asked anew at
    // each call, and anything but true counts as not connected.
    const bool connected = module().initialized && service() && service()->call("is_connected") == true;
    if (report) tell("check_signin", connected);
    return connected;
}

void show_leaderboard(const std::string& leaderboard_id, const leaderboard_options& options) {
    if (!has_player()) return;
    json shown = json::object();
    // Without an id the options are dropped and the plug-in gets an empty object.
    if (!leaderboard_id.empty()) {
        shown = {{"leaderboard_id", leaderboard_id}, {"friends_only", options.friends_only}};
        // A span that isn't one of these three is left out instead of being passed on.
        for (const char* span : {"all time", "weekly", "daily"})
            if (options.time_span == span) shown["time_span"] = span;
    }
    ask_gpgs("show_leaderboard", shown);
}

void submit_leaderboard_score(const std::string& leaderboard_id, const json& score, const std::string& label) {
    // Built before the checks, so that a failure for want of a player carries the same label and
    // score as a success.
    const json fields = payload(label, score);
    if (!has_player("set_high_score", fields) || !is_given(leaderboard_id, "leaderboard_id")) return;
    const auto number = utils::as_number(score);
    if (!number) return log("Score value missing or not a number.");
    ask_gpgs("submit_score", {{"leaderboard_id", leaderboard_id}, {"score", *number}}, [fields](const json& result) {
        tell("set_high_score", succeeded(result, "Error submitting leaderboard score"), fields);
    });
}

void show_achievements() {
    if (has_player()) ask_gpgs("show_achievements");
}

void increment_achievement(const std::string& achievement_id, const json& steps, const std::string& label) {
    // The text "3" gives 3 and null gives 1, while the event carries the steps as they were passed
    // in.
    const double number = utils::as_number(steps).value_or(1);
    const json fields = payload(label, steps);
    if (!has_player("increment_achievement", fields) || !is_given(achievement_id, "achievement_id") || !is_positive(number)) return;
    ask_gpgs("increment_achievement", {{"achievement_id", achievement_id}, {"steps", number}}, [fields](const json& result) {
        tell("increment_achievement", succeeded(result, "Error submitting achievement increment"), fields);
    });
}

void unlock_achievement(const std::string& achievement_id, const std::string& label) {
    if (!has_player("unlock_achievement", payload(label)) || !is_given(achievement_id, "achievement_id")) return;
    ask_gpgs("unlock_achievement", {{"achievement_id", achievement_id}}, [label](const json& result) {
        if (succeeded(result, "Error unlocking achievement")) tell("unlock_achievement", true, payload(label));
    });
}

void load_achievements(bool reload) {
    if (!has_player("get_achievements")) return;
    ask_gpgs("load_achievements", {{"reload", reload}}, [](const json& result) {
        // Null after an error or without a list, so that the one test below covers both.
        const json all = succeeded(result, "Error loading achievements") ? result.value("achievements", json()) : json();
        if (!all.is_array()) return tell("get_achievements", false);
        // Becomes {id: steps}, sent as text in `real_name`: an achievement "a" at 3 steps yields
        // {"a":3}. One without currentSteps counts as 0, and of two with the same id the later
        // wins.
        json steps = json::object();
        for (const json& one : all)
            if (one.is_object()) steps[utils::as_text(one.value("id", json()))] = one.value("currentSteps", json(0));
        tell("get_achievements", true, payload(steps.dump()));
    });
}

void submit_event(const std::string& event_id, const json& steps, const std::string& label) {
    const double number = utils::as_number(steps).value_or(1);
    if (!has_player("submit_event", payload(label, steps)) || !is_given(event_id, "event_id") || !is_positive(number)) return;
    // No handler is passed, so the only event from here is the one for a missing player.
    ask_gpgs("increment_event", {{"event_id", event_id}, {"steps", number}});
}

void show_snapshots_dialog(const std::string& title) {
    if (has_player()) ask_gpgs("show_snapshots", {{"title", title}, {"can_add", false}, {"can_delete", false}, {"limit", 5}});
}

bool save_snapshot(const std::string& filename, const std::string& data, const std::string& description, bool guarded) {
    // An empty action keeps has_player from telling anybody when a guarded save finds no player.
    if (!has_player(guarded ? "" : "save_game") || !is_given(filename, "filename") || !is_given(data, "save_data")) return false;
    // Opened with `create`, so that a first save has a snapshot to fill. The texts are captured as
    // copies, because the handler may run after the caller's strings are gone.
    open(filename, true, [=](const json* snapshot) {
        if (!snapshot) return tell("save_game", false);
        // The level is read from the stored contents, which is why the snapshot must be opened
        // before it is replaced.
        if (guarded && is_of_higher_level(*snapshot)) return;
        const json saved = {{"filename", filename}, {"contents", data}, {"description", description}};
        ask_gpgs("save_snapshot", saved, [guarded](const json& result) {
            const bool is_saved = succeeded(result, "Error saving snapshot");
            if (!guarded) tell("save_game", is_saved);
        });
    });
    // True means that the request is on its way, not that anything has been saved.
    return true;
}

void open_snapshot(const std::string& filename, bool check) {
    const char* const action = check ? "check_load_game" : "load_game";
    if (!has_player(action) || !is_given(filename, "filename")) return;
    open(filename, false, [action](const json* snapshot) {
        if (!snapshot) return tell(action, false);
        // The contents travel as `real_name` and the description as `value`; `check` changes
        // nothing but the name of the action.
        tell(action, true, payload(snapshot->value("contents", ""), snapshot->value("description", "")));
    });
}

void load_snapshots(bool reload) {
    if (has_player()) ask_gpgs("load_snapshots", {{"reload", reload}}, [](const json& result) { log("Snapshots:", result); });
}

bool delete_snapshot(const std::string& filename) {
    if (!has_player("delete_game") || !is_given(filename, "filename")) return false;
    // Opened without `create`, so a snapshot that can't be opened ends as a failed "delete_game"
    // and no deletion is asked for.
    open(filename, false, [filename](const json* snapshot) {
        if (!snapshot) return tell("delete_game", false);
        ask_gpgs("delete_snapshot", {{"filename", filename}},
             [](const json& result) { tell("delete_game", succeeded(result, "Error deleting snapshot")); });
    });
    return true;
}

}  // namespace lib_gpgs
