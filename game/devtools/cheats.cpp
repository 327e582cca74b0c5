/*
 * Changes the saved game, the session and the constants directly, so that states which take long
 * to reach are there at once. Potions and rents go through lib_database, Christmas through the
 * session. The nursery's cheats share one path: change_places visits the places and then reopens
 * the nursery, and change_minis builds on it to alter what already lies there.
 */
#include "game/devtools/cheats.hpp"

#include <functional>
#include <optional>
#include <utility>

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "engine/timers.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/seasons.hpp"
#include "game/frame/session.hpp"
#include "game/minis/def_minis.hpp"
#include "game/minis/minis_data.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/osd.hpp"

void cheats::give_potions() {
    lib_database::in_one_write([] {
        for (const int id : def_potions::potion_order())
            lib_database::inc_potions_qty(def_potions::get(id).database_name, 99);
    });
}

void cheats::end_rents() {
    constexpr int seconds = 5;
    const auto now = engine::clock::calendar();
    // value() gives a copy, so the new end times reach the database only through set_data below,
    // one category at a time.
    engine::json rents = lib_database::data().value("rented_items", engine::json::object());
    for (const auto& [category, subs] : rents.items()) {
        // Rents already over stay as they are, and one with less than five seconds left gets five:
        // at now = 1000 an end of 1003 becomes 1005, while 990 is kept.
        for (auto& sub : subs)
            for (auto& rent : sub)
                if (rent.value("end_time", std::int64_t(0)) > now) rent["end_time"] = now + seconds;
        lib_database::set_data("rented_items", category, subs);
    }
    // Static, so that the timer's owner outlives this call. The event comes after 5000 ms, the
    // same five seconds that were added to the end times.
    static engine::mortal module;
    engine::start_timer(module, 1000 * seconds, [] { engine::events::dispatch({"rented_item_event"}); });
}

// Rooms are dressed for it when they are built.
void cheats::toggle_christmas() {
    // The flip comes first, so the text below tells the new state. The other two flags get the
    // same values in both directions.
    session.christmas_enabled = !session.christmas_enabled;
    session.christmas_items_enabled = true;
    session.christmas_disabled_by_user = false;
    seasons::apply();
    utils::saveSession();
    osd::show({.text = session.christmas_enabled ? "XMAS IS ON" : "XMAS IS OFF", .size = 20, .color = {0, 0, 1},
               .x = engine::content_width / 2, .y = 200, .distance = 160, .fadeout_delay = 6000});
}

// `before` holds the usual pair just while the times are short, so it is both the backup and the
// state. With 7200 and 3600 the first call stores them, sets 30 and 30 and answers true; the
// second puts them back and answers false.
bool cheats::shorten_packet_time() {
    auto &usual = def_constants.album_free_packet_time, &first = def_constants.album_first_free_packet_time;
    static std::optional<std::pair<int, int>> before;
    if (before) {
        std::tie(usual, first) = *before;
        before.reset();
    } else {
        before.emplace(usual, first);
        usual = first = 30;
    }
    return before.has_value();
}

// ---- the nursery ----

namespace {

// Places count from 1. The scene is reopened after the loop, when all changes are made.
void change_places(const std::function<void(int place)>& change) {
    for (int place = 1; place <= hatching_places::count; ++place) change(place);
    constexpr auto nursery = "scene_biologyroom";
    if (engine::scenes::find(nursery)) lib_ui::gotoScene_with_loading(nursery);  // its incubators are built from them
}

// Empty places are skipped; the comma keeps the store under the same `if`. A plain function
// pointer is taken, so the lambdas passed in can't capture anything.
void change_minis(void (*change)(minis_data&)) {
    change_places([change](int place) {
        if (auto mini = hatching_places::read(place)) change(*mini), hatching_places::store(place, *mini);
    });
}

}  // namespace

void cheats::add_random_minis() {
    change_places([](int place) {
        // The id is drawn with the bounds 1 and the length of the list, which relies on ids that
        // run from 1 without gaps.
        hatching_places::place_egg(place, engine::random_int(1, int(def_minis::list().size())));
    });
}

void cheats::hatch_minis() {
    change_minis([](minis_data& mini) { mini.duration = 0; });
}

void cheats::finish_all_mini_needs() {
    change_minis([](minis_data& mini) { mini.food = mini.beauty = mini.toy = mini.medical = 3; });
}

void cheats::delete_current_minis() { change_places(hatching_places::clear); }
