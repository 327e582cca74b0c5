/*
 * Each event that the engine reports passes through a recorder set in the constructor and stays
 * here as a JSON entry until take() hands it over. The destructor unsets the recorder, because
 * that holds `this`.
 */
#include "game/devtools/driver/event_log.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/recorder.hpp"

event_log::event_log() {
    engine::set_recorder([this](std::string_view kind, std::string_view name, const engine::json& fields) {
        const long time = std::lround(engine::clock::game_ms());
        entries_.push_back({{"time", time}, {"kind", kind}, {"name", name}, {"fields", fields}});
    });
}

event_log::~event_log() { engine::set_recorder({}); }

engine::json event_log::take(std::string_view name) {
    // Entries to keep move to the front and wanted ones behind them, both in their old order. An
    // empty name keeps none.
    const auto rest = std::stable_partition(entries_.begin(), entries_.end(), [&](const engine::json& entry) {
        return !name.empty() && entry["name"].get_ref<const std::string&>() != name;
    });
    engine::json taken = engine::json::array();
    std::move(rest, entries_.end(), std::back_inserter(taken));
    entries_.erase(rest, entries_.end());
    return taken;
}
