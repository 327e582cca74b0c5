#include "game/rooms/room_state.hpp"

#include <cmath>
#include <utility>

#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/rooms/room_log.hpp"

using engine::json;

namespace {

constexpr double longest_unsaved = 10'000;  // ms

// A file may hold anything: what isn't a map of entries counts as empty.
json map_or_empty(const json& value) { return value.is_object() ? value : json::object(); }

void round_place(json& entry) {
    for (auto axis : {"x", "y"})
        if (entry.is_object() && entry.contains(axis) && entry[axis].is_number())
            entry[axis] = std::round(entry[axis].get<double>() * 10) / 10;
}

// Earlier files held one call an entry, as "func" and "param".
json read_entry(json entry) {
    const json function = entry.value("func", json());
    if (function.is_string()) entry["calls"] = {{function.get<std::string>(), entry.value("param", json())}};
    for (auto old : {"func", "param"}) entry.erase(old);
    for (auto map : {"calls", "params"})
        if (entry.contains(map) && !entry[map].is_object()) entry.erase(map);
    return entry;
}

json read_entries(const json& items) {
    json entries = json::object();
    if (items.is_object())
        for (const auto& [idx, entry] : items.items())
            if (entry.is_object()) entries[idx] = read_entry(entry);
    return entries;
}

}  // namespace

room_state::room_state(std::string room_name)
    : room_name_(std::move(room_name)), data_(map_or_empty(utils::loadTable(room_name_))) {
    data_["items"] = read_entries(data_.value("items", json()));
}

const json* room_state::find(std::string_view idx) const {
    const json& entries = data_["items"];
    auto found = entries.find(idx);
    return found == entries.end() ? nullptr : &*found;
}

void room_state::forget(std::string_view idx) {
    if (items().erase(std::string(idx))) mark_changed();
}

void room_state::merge(std::string_view idx, json part) {
    round_place(part);
    json& entry = items()[std::string(idx)];
    json merged = entry.is_null() ? json::object() : entry;
    if (part.contains("calls")) merged["calls"].merge_patch(part["calls"]), part.erase("calls");
    merged.update(part);
    if (merged == entry) return;
    entry = std::move(merged);
    mark_changed();
}

json room_state::value(std::string_view key) const { return data_.value(key, json()); }

void room_state::set_value(std::string_view key, json value) {
    if (data_.value(key, json()) == value) return;
    data_[std::string(key)] = std::move(value);
    mark_changed();
}

void room_state::mark_changed() {
    if (!std::exchange(changed_, true)) save_later_ = engine::start_timer(*this, longest_unsaved, [this] { save(); });
}

void room_state::save() {
    if (!changed_) return log_room("State not saved because nothing changed.");
    data_["app_version"] = tavrin_settings.app_version;
    utils::saveTable(data_, room_name_);
    save_later_.cancel();
    changed_ = false;
}
