// Cans that tip over in the hand and pour: water for plants, food for animals. What is poured falls on everything in
// the room that waits for it; the can knows nothing about plants or animals.
#pragma once

#include <functional>
#include <string>

#include "engine/geometry.hpp"

class room_item;

struct can_manner {
    std::string effect, drops;             // the preset, and its type of particle
    engine::point spout;                   // of the tilted can, from its origin
    std::string sound;
    double sound_delay = 0;                // ms
};

void add_can(room_item& item, can_manner how);

// Owned by what waits to be watered or fed. Its table says where the drops are noticed, from its origin:
// "pour_field": {"x": 0, "y": -43, "width": 42, "height": 15}. They fade as they reach the lower edge.
struct poured_on {
    std::string drops;
    std::function<void(engine::point ground)> drop;  // for each one, where it ends in the room's layer "front"
};
