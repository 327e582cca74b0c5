/*
 * Counts visits, sessions and time for each hatched pet by watching scene changes and the system's
 * events. Everything goes through go_to, which acts only when the player enters or leaves the
 * nursery and then updates the stored record of each hatched pet. A long break is treated as
 * leaving and coming back, with a new session in between.
 */
#include "game/minis/play_time_log.hpp"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/minis/minis_data.hpp"

namespace {

// Exactly 1800 seconds still belong to the old session, 1801 begin a new one.
constexpr std::int64_t long_pause = 1800;  // seconds away that begin a new session

class visits : public engine::mortal {
public:
    visits() {
        engine::events::listen(*this, "scene", [this](const engine::event& event) {
            if (event.fields.value("phase", "") == "goto") go_to(event.fields.value("scene", ""));
        });
        engine::events::listen(*this, "system", [this](const engine::event& event) {
            const std::string type = event.fields.value("type", "");
            // An empty scene name counts as outside, so the time of the running visit is stored
            // before the game ends.
            if (type == "applicationExit") go_to("");
            if (type == "applicationSuspend") left_at_ = engine::clock::calendar();
            if (type == "applicationResume" && left_at_) come_back();
        });
    }

private:
    void go_to(const std::string& scene) {
        const bool nursery = scene == "scene_biologyroom" || scene == "scene_minis";
        // Nothing to do when the player stays inside or stays outside. Going from
        // scene_biologyroom to scene_minis ends here, and the visit goes on.
        if (nursery == entered_.has_value()) return;
        const double now = engine::clock::game_ms();  // hours away are no care
        for (int place = 1; place <= hatching_places::count; ++place) {
            const auto pet = hatching_places::read(place);
            if (!pet || !pet->egg_hatched) continue;
            play_time time = hatching_places::read_play_time(place);
            nursery ? enter(time) : leave(time, now);
            hatching_places::store(place, time);
        }
        // Only after the loop: enter needs the old seen_ for each pet, and leave needs entered_ to
        // work out the stay.
        if (nursery) entered_ = now, seen_ = true;
        else entered_.reset();
        engine::scenes::set_variable("entered_biologyroom_time", nursery ? engine::json(now) : engine::json());
    }

    void enter(play_time& pet) const {
        // A missing count stands for one, the visit in which the pet hatched, so the first return
        // makes it 2. Sessions are counted the same way, but only on the first entry of a session.
        pet.visits_needed = pet.visits_needed.value_or(1) + 1;
        if (!seen_) pet.sessions_needed = pet.sessions_needed.value_or(1) + 1;
    }

    // Of a pet that hatched during this visit, only the time since then counts.
    void leave(play_time& pet, double now) const {
        double stayed = now - *entered_;
        // Entered at 10000, hatched at 70000 and left at 100000, a pet gets 30000 ms instead of
        // 90000. The clamp keeps the result between nothing and the whole stay, whatever the
        // stored hatching time is. Once a pet has a time, whole stays are added.
        if (pet.hatched_time && !pet.time_needed) stayed = std::clamp(now - *pet.hatched_time, 0.0, stayed);
        pet.time_needed = pet.time_needed.value_or(0) + stayed;
        pet.hatched_time.reset();
    }

    void come_back() {
        // Taking the value out empties left_at_, so another resume without a suspend before it is
        // ignored.
        const std::int64_t away = engine::clock::calendar() - *std::exchange(left_at_, {});
        const bool was_there = entered_.has_value();
        // A negative absence means the calendar was set back. It is logged in hours with one
        // decimal, -5400 seconds as -1.5, and then handled like a long pause.
        if (away < 0)
            utils::logEvent("mini_time_rolled_back", {{"rolled_back_hours", std::round(double(away) / 360) / 10},
                                                      {"was_in_biologyroom", was_there}});
        if (away >= 0 && away <= long_pause) return;
        // The order matters: the old visit is closed while entered_ is still set, then the session
        // is forgotten, and only then does the new visit begin, so that enter counts both. Either
        // nursery scene would do as the name.
        go_to("");
        seen_ = false;
        if (was_there) go_to("scene_biologyroom");
    }

    std::optional<double> entered_;        // game clock, ms; while the player is there
    bool seen_ = false;                    // in this session
    std::optional<std::int64_t> left_at_;  // when the game was suspended
};

}  // namespace

// The static is built with the first call and lives until the program ends; further calls add no
// second listener.
void play_time_log::load() { static visits watching; }
