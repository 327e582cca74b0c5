// One room as designers lay it out in data/rooms/<room>/layout.json: its size, its music and what stands where.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.hpp"
#include "game/rooms/item_records.hpp"

// A side wall seen from the front: how far it reaches into the room, at two heights of the screen.
struct wall_line {
    engine::point far, near;                              // x: points from the room's end
};

struct room_layout {
    std::string room_name, scene_name;
    float room_max_x = 0;                                 // width; x runs from 0, y from the middle of the screen
    float floor_offset = 0;                               // the floor begins this much lower
    std::optional<float> force_room_position, default_room_position;  // scroll places: always, and until one is saved
    wall_line left_wall{{24, 165}, {12, 340}}, right_wall{{24, 165}, {12, 340}};
    std::string ambient_music, background_music;          // without the latter the scene's own set of instruments
    bool is_home = false;                                 // from here one goes everywhere, and back from everywhere
    bool is_lesson = false;                               // a bell rings in who comes from home
    struct {
        std::array<float, 2> x, y;                        // between these
        float direction = 0;                              // 0: there is none
    } entrance;                                           // of carried heroes, while the room's left end is in view
    struct {
        struct guest {
            int id;
            std::string chair;
            double waves_after;                           // ms
        };
        float view = 0;                                   // room x that the screen slides to
        std::vector<guest> guests;
    } first_visit;                                        // of the game's first start
    std::vector<item_placement> room_items_def;           // in building order; parents before what they hold
    std::vector<std::string> out_of_season;               // the names of what another season brings

    static room_layout of(std::string_view room_name);    // for the screen as it is now
    static const std::vector<std::string>& rooms();       // those with a layout
};
