// A thing as it is let go: the room that it needs, how it will lie, and between which walls. On its way down it keeps
// here where it has come to.
#pragma once

#include "game/rooms/drop_search.hpp"
#include "game/rooms/room_object.hpp"

struct dropped_item {
    dropped_item(room_object& room, room_item& item, const drop_options& options);

    room_object& room;
    room_item& item;
    const drop_options options;
    const bool is_hero, lies;
    engine::box footprint;
    engine::point resting;      // how wide and high it is on the floor
    float below = 0;            // how far it reaches below where it lies
    float aside = 0;            // from its middle in the hand to where that lies
    engine::point reference;    // the item's foot
    float origin;               // from the middle to its origin
    float left = 0, right = 0;  // of its middle, between the walls
    float floor_top, top_limit, bottom_limit;
    engine::point beside;  // from where it is to where it is let go, between the walls

    float x, y;  // the middle of the item, and where it lands
    landing found;
    float passed = -std::numeric_limits<float>::infinity();  // the depth of the foremost thing that it had to pass

    engine::point let_go_at() const;  // its origin
    engine::box at_rest() const;      // on the floor, as it was found

private:
    void find_walls();
};

// As it is carried, however far it has turned.
engine::box in_hand(room_item& item);
engine::box moved(const engine::box& b, engine::point by);
