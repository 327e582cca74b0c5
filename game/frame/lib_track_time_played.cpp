/*
 * Counts the days on which the game was played, and keeps the count in the session. `load` checks
 * once and then listens to the system's events; a check compares the calendar with the stored day
 * and time, then stores the new time. When the clock is found to have gone back, a text replaces
 * the count, and later checks change nothing.
 */
#include "game/frame/lib_track_time_played.hpp"

#include "engine/clock.hpp"
#include "game/frame/session.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace lib_track_time_played {
namespace {

constexpr auto tag = "CHECK TIME PLAYED:";
constexpr auto manipulated = "time_manipulated";  // stands in place of the count, for good

// "20261224": such texts sort by date.
std::string day_of(std::int64_t seconds) {
    char text[9];
    const auto date = engine::clock::local_time(seconds);
    std::strftime(text, sizeof text, "%Y%m%d", &date);
    return text;
}

// A day is counted when it is played, not when the game goes to sleep on it.
void check(bool suspending) {
    const auto now = engine::clock::calendar();
    const auto today = day_of(now);
    if (session.active_days == manipulated) return;
    if (!session.active_days.is_number_integer()) {
        session.active_days = 1;
        session.last_active_day = today;
    } else if (session.last_active_day < today && !suspending) {
        // Played from 23:50 and put to sleep at 00:10, the new day isn't counted yet; on waking at
        // 08:00 it is, as `last_active_day` is still the old one.
        session.active_days = session.active_days.get<int>() + 1;
        session.last_active_day = today;
    } else if (now < session.last_active_time) {
        utils::logEvent(manipulated, {{"was_manipulated", true}});
        session.active_days = manipulated;
    }
    utils::print_debug(tag, today, session.active_days);
    session.last_active_time = now;
    utils::saveSession();
}

engine::mortal& module() {
    static engine::mortal only;
    return only;
}

}  // namespace

void load() {
    check(false);
    engine::events::listen(module(), "system", [](const engine::event& event) {
        const auto type = event.fields.value("type", "");
        if (type == "applicationSuspend" || type == "applicationExit") check(true);
        if (type == "applicationResume") check(false);
    });
}

}  // namespace lib_track_time_played
