/*
 * Keeps one record for each place, made whole on loading so that the other methods can index
 * without checks. Changes stay in memory until save is called; the note of traded stickers goes
 * into the game's own save instead.
 */
#include "game/items/classroom/won_stickers.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/table_files.hpp"

namespace classroom {

using engine::json;

namespace {
constexpr auto file = "classroom_stickers_data";
}

won_stickers::won_stickers() : records_(utils::loadTable(file)) {
    if (!records_.is_array()) records_ = json::array();
    while (records_.size() < count) records_.push_back({{"unlocked", false}});
    // Reading a key needs an object, so anything else becomes a place that isn't won.
    for (json& record : records_)
        if (!record.is_object()) record = {{"unlocked", false}};
}

bool won_stickers::has(std::size_t place) const {
    const json unlocked = records_[place].value("unlocked", json(false));
    return unlocked == "new" || unlocked == true;
}

std::vector<std::size_t> won_stickers::missing() const {
    std::vector<std::size_t> all;
    for (std::size_t place = 0; place < count; ++place)
        if (!has(place)) all.push_back(place);
    return all;
}

void won_stickers::win(std::size_t place) {
    // The time tells this win from an earlier one of the same place, which trade relies on.
    records_[place] = {{"unlocked", "new"}, {"time", engine::clock::calendar()}};
}

bool won_stickers::see(std::size_t place) {
    json& unlocked = records_[place]["unlocked"];
    // Sets the place to true whatever it was, so ask has first: a place not won would become won.
    return std::exchange(unlocked, true) == "new";
}

bool won_stickers::trade(std::size_t place) {
    constexpr auto key = "stickers_traded";
    const json sticker = {place, records_[place].value("time", json())};
    json traded = lib_database::get_stats_data(key);
    if (!traded.is_array()) traded = json::array();
    if (std::ranges::find(traded, sticker) != traded.end()) return false;
    // Eight notes are enough for one full board; the oldest makes room.
    if (traded.size() >= count) traded.erase(0);
    traded.push_back(sticker);
    // Not saved yet, so that the note and the coins the caller adds can be saved together.
    lib_database::set_stats_data(key, traded, {.skip_autosave = true});
    return true;
}

void won_stickers::save() const { utils::saveTable(records_, file); }
void won_stickers::begin_anew() { utils::saveTable(json::array(), file); }

}  // namespace classroom
