// What pours while it is held: it tilts, then its drops run from the spout until it is let go.
#pragma once

#include <string>
#include <vector>

#include "engine/geometry.hpp"

class room_item;

struct pouring {
    std::string effect;                 // a preset of drops or grains …
    int id = 0;                         // … and which of its kinds
    engine::point spout;                // where they begin, from the item's origin
    float tilt = -130;                  // degrees
    std::vector<std::string> sounds;    // one of them, over and over
    bool sounds_at_once = false;        // not only when it has tilted
};

// Takes the touches and ends with the item. With a part "tilt" that one is seen while it pours, instead of "item".
void add_pouring(room_item& item, pouring how);
