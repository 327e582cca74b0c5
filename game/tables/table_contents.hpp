// The tables as the game will read them, and what they make of the rooms' kinds. All that is only needed to look at them.
#pragma once

#include <map>
#include <string>

#include "engine/guard.hpp"
#include "engine/replaced_data.hpp"
#include "game/rooms/item_records.hpp"

namespace tables {

struct contents {
    std::map<std::string, engine::json> tables;
    std::map<std::string, item_definitions> kinds;

    const engine::json& of(const std::string& file) {
        const auto found = tables.find(file);
        return found != tables.end() ? found->second : tables[file] = engine::files::peek_data(file);
    }
    const item_definitions& kinds_of(const std::string& room) {
        const auto found = kinds.find(room);
        if (found != kinds.end()) return found->second;
        return kinds.emplace(room, item_definitions(room, of("data/rooms/" + room + "/items.json"))).first->second;
    }
};

inline void wrong(const std::string& where, const std::string& why) { engine::report_error(where + why); }

// What a table lacks altogether ends the look at it alone.
void look(auto at) try { at(); } catch (...) {
    engine::report_exception();
}

}  // namespace tables
