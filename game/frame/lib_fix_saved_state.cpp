/*
 * Mends saved room files of older versions. For each room that `load` names, `repair_room` reads
 * the file, applies those entries of `repairs` whose version is above the file's, and writes it
 * back under the current version if one applied. A file without a record of items is left alone.
 */
#include "game/frame/lib_fix_saved_state.hpp"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <vector>

#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/table_files.hpp"

namespace lib_fix_saved_state {
namespace {

using engine::json;

struct repair {
    const char* room;
    int before;                               // versions times 100: files of older ones are repaired
    std::vector<std::string> items;           // taken out by name …
    std::vector<std::string> containers = {}; // … and with all that lies in these; "": directly in the room
};

const std::vector<repair>& repairs() {
    static const std::vector<repair> all = {
        {"classroom", 109, {}, {"bookshelf"}},
        {"cafeteria", 106, {"toothbrush_1", "toothbrush_2", "toothbrush_3"}},
        {"cafeteria", 108, {"toothpaste"}},
        {"cafeteria", 113, {"sponge"}, {"bathroom_container", "sink_washing"}},
        {"hall", 115, {"aquarium_food"}, {""}},
    };
    return all;
}

// "1.40" and 1.4 are the same version.
int version_of(const json& value) {
    // As a double, 1.15 times 100 is slightly below 115, so it is rounded; cutting off the
    // fraction would give 114.
    const double number = value.is_number() ? value.get<double>() : std::strtod(utils::as_text(value).c_str(), nullptr);
    return static_cast<int>(std::lround(number * 100));
}

bool names(const std::vector<std::string>& list, const std::string& name) { return std::ranges::count(list, name) > 0; }

void apply(const repair& todo, json& items) {
    for (auto item = items.begin(); item != items.end();) {
        // An item without a position can go only by its name. One whose position names no
        // container counts as lying in "", directly in the room.
        const auto position = item->is_object() ? item->value("position", json()) : json();
        const auto container = position.is_object() ? position.value("parent_idx", json("")) : json();
        const bool gone = names(todo.items, item.key()) || (container.is_string() && names(todo.containers, container));
        item = gone ? items.erase(item) : std::next(item);
    }
}

void repair_room(const std::string& room) {
    auto file = utils::loadTable(room);
    if (!file.is_object() || !file.value("items", json()).is_object()) return;
    const int version = version_of(file.value("app_version", json()));
    bool changed = false;
    for (const auto& todo : repairs()) {
        // A cafeteria file of version 1.07 skips the entry for 106 and gets those for 108 and 113.
        if (todo.room != room || version >= todo.before) continue;
        utils::print_debug("Fix saved state", room, todo.before / 100.0);
        apply(todo, file["items"]);
        changed = true;
    }
    if (!changed) return;
    file["app_version"] = version_of(tavrin_settings.app_version) / 100.0;
    utils::saveTable(file, room);
}

}  // namespace

void load() {
    // A repair for another room needs that room's name here, too.
    for (const char* room : {"classroom", "cafeteria", "hall"}) repair_room(room);
}

}  // namespace lib_fix_saved_state
