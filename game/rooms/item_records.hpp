// The two records behind every item: a placement says where one stands in a room, a definition what its kind is made
// of. Both are designers' data: data/rooms/<room>/layout.json and items.json, completed by the parts of the kind's
// drawing.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events.hpp"

struct item_placement {
    std::string name;                     // unique in the room
    std::string id;                       // the kind
    std::string def;                      // whose item table; empty: the room's own
    std::string layer;
    float x = 0, y = 0, rotation = 0;
    float scale_x = 1, scale_y = 1;
    struct holder {
        std::string idx, layer;
    } default_parent;                     // it starts inside this item
    std::string type, count_idx;
    int item_id = 0;                      // variant at first; 0: the first one
    bool touchable = false;
    engine::json data = engine::json::object();  // the whole record: properties, callbacks, add_functions, controls,
                                                 // and what only the kind reads
};

void from_json(const engine::json& record, item_placement& placement);

// A kind, or one of its variants. `parts` are its pictures and places in drawing order, each with a name and, below the
// first level, the name of the part that it is `in`.
struct item_definition {
    engine::json properties, callbacks, controls;
    std::vector<std::string> add_functions;
    std::vector<engine::json> parts;
    std::string count_idx;
    bool touchable = false;
    std::vector<std::string> patterns;    // the kinds that it is `like`
};

// All kinds of one room or of "common". A kind without an entry is what its drawing shows, and nothing more.
class item_definitions {
public:
    static const item_definitions& of(std::string_view table);  // read once and kept
    item_definitions(std::string_view table,
                     const engine::json& entries);  // reports what is wrong with an entry as a whole

    bool knows(std::string_view id) const;                      // it has an entry or a drawing
    int variants(std::string_view id) const;                    // 1: it can't be changed in edit mode
    const item_definition& find(std::string_view id, int variant = 1) const;

private:
    static engine::json complete(const engine::json& entries, const std::string& id);
    std::vector<item_definition> make(const std::string& id, const engine::json& entry) const;

    std::string drawings_;                                      // "rooms/hall/"
    mutable std::map<std::string, std::vector<item_definition>, std::less<>> kinds_;
};
