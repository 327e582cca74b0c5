#include "game/rooms/room_state.hpp"

#include <cmath>

#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/table_files.hpp"

using engine::json;

namespace {

// A file may hold anything: what isn't a map of entries counts as empty.
json map_or_empty(const json& value) { return value.is_object() ? value : json::object(); }

void round_place(json& entry) {
    for (auto axis : {"x", "y"})
        if (entry.is_object() && entry.contains(axis) && entry[axis].is_number())
            entry[axis] = std::round(entry[axis].get<double>() * 10) / 10;
}

}  // namespace

room_state::room_state(std::string room_name)
    : room_name_(std::move(room_name)), data_(map_or_empty(utils::loadTable(room_name_))) {
    is_new_ = data_.empty();
    data_["items"] = map_or_empty(data_.value("items", json()));
}

const json* room_state::find(std::string_view idx) const {
    const json& entries = data_["items"];
    auto found = entries.find(idx);
    return found == entries.end() ? nullptr : &*found;
}

void room_state::set(std::string_view idx, json entry) {
    round_place(entry);
    json& entries = items();
    auto old = entries.find(idx);
    if (old == entries.end() ? entry.is_null() : *old == entry) return;
    if (entry.is_null()) entries.erase(std::string(idx));
    else entries[std::string(idx)] = std::move(entry);
    changed_ = true;
}

json room_state::value(std::string_view key) const { return data_.value(key, json()); }

void room_state::set_value(std::string_view key, json value) {
    if (data_.value(key, json()) == value) return;
    data_[std::string(key)] = std::move(value);
    changed_ = true;
}

void room_state::save() {
    if (!changed_) return utils::print_debug("LIB ITEMS", "State not saved because nothing changed.");
    data_["app_version"] = tavrin_settings.app_version;
    changed_ = !utils::saveTable(data_, room_name_);
}
