// The two records behind every item: a placement says where one stands in a room, a definition what its kind is made of.
// Both are designers' data: data/rooms/<room>/layout.json and items.json, completed by the parts of the kind's drawing.
#pragma once

#include <memory>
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
    struct {
        std::string idx, layer;
    } default_parent;                     // it starts inside this item
    std::string type, count_idx;
    int item_id = 0;                      // variant at first; 0: the first one
    bool touchable = false;
    engine::json data = engine::json::object();  // the whole record: properties, callbacks, add_functions, controls,
                                                 // and what kinds read themselves

    static item_placement from_json(const engine::json& record);
};

struct item_definition {
    engine::json properties = engine::json::object(), callbacks = engine::json::object();
    std::vector<std::string> add_functions;
    std::vector<engine::json> parts;      // in drawing order
    engine::json controls = engine::json::object();
    std::string count_idx;
    bool touchable = false;
};

// All kinds of one room or of "common".
class item_definitions {
public:
    // Read once and kept; an unknown table is empty.
    static const item_definitions& of(std::string_view table);

    bool is_editable(std::string_view id) const { return variants(id) > 1; }
    std::size_t variants(std::string_view id) const;
    const item_definition& find(std::string_view id, int variant = 1) const;  // an unknown kind: one without parts

private:
    std::map<std::string, std::vector<item_definition>, std::less<>> kinds_;
};
