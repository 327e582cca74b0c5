/*
 * Makes a configuration answer from the calendar, with "1" for each season that today falls into
 * and "0" for the others.
 */
#include "game/services/config_stand_in.hpp"

#include "engine/clock.hpp"
#include "engine/events.hpp"
#include "engine/files.hpp"

engine::answer config_stand_in::today() {
    char day[8];
    const std::tm date = engine::clock::local_time(engine::clock::calendar());
    std::strftime(day, sizeof day, "%m-%d", &date);

    engine::json config = {{"success", true}};
    for (const auto& [season, days] : engine::files::data("data/seasons.json").items()) {
        const std::string first = days.at("from"), last = days.at("to");
        const bool begun = day >= first, going_on = day <= last;
        // Month and day sort as text. From "12-20" to "01-10", "01-05" counts because it isn't
        // past the end.
        const bool over_new_year = last < first, is_dated = !first.empty() && !last.empty();
        config[season] = is_dated && (over_new_year ? begun || going_on : begun && going_on) ? "1" : "0";
    }
    return {.status = 200, .body = config.dump()};
}
