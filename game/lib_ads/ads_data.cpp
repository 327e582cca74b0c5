/*
 * Holds one json object in memory, read at construction and written back whole by each set_data.
 */
#include "game/lib_ads/ads_data.hpp"

#include "game/frame/utils/table_files.hpp"

namespace {
constexpr auto file = "lib_ads_data.json";
}

ads_data::ads_data() {
    if (auto saved = utils::loadTable(file); saved.is_object()) data_ = std::move(saved);
}

engine::json ads_data::get_data(std::string_view key) const { return data_.value(key, engine::json()); }

// Objects and arrays stay; plain values go, from memory alone, as nothing is saved here.
void ads_data::forget_times() {
    for (auto entry = data_.begin(); entry != data_.end();)
        entry = entry->is_structured() ? data_.erase(entry) : std::next(entry);
}

void ads_data::set_data(std::string_view key, engine::json value) {
    data_[std::string(key)] = std::move(value);
    utils::saveTable(data_, file);
}
