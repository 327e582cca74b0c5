// Stains of paint and water on a room's floor: made in play, found by place and age, kept until they are cleaned away.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/events.hpp"

class room_item;
class room_object;

class room_stains {
public:
    explicit room_stains(room_object& room) : room_(room) {}

    struct paint {
        int id = 0;          // the colour
        std::string def;     // the item table that knows the kinds "stain" and "water"
    };
    room_item* add_color_stain(float x, float y, const paint& from, int frame);
    room_item* add_water_stain(float x, float y, const paint& from, int count, int frame);

    // Newest first; `type` is "stain" or "water", the point in room coordinates.
    std::vector<room_item*> find_floor_stains(std::string_view type, float x, float y, float radius) const;
    void remove_floor_stain(room_item& stain);

private:
    room_item* add(const char* kind, float x, float y, const paint& from, engine::json more);

    room_object& room_;
};
