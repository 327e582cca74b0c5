// One room as designers lay it out in data/rooms/<room>/layout.json: its size, its music and what stands where.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/rooms/item_records.hpp"

struct room_layout {
    std::string room_name, scene_name;
    float room_max_x = 0;                                 // width; x runs from 0, y from the middle of the screen
    float floor_offset = 0;                               // the floor begins this much lower
    std::optional<float> force_room_position, default_room_position;  // scroll places: always, and until one is saved
    std::string ambient_music;
    std::vector<item_placement> room_items_def;           // in building order; parents before what they hold

    static const room_layout& of(std::string_view room_name);
    static std::vector<std::string> rooms();              // all that have a layout
};
