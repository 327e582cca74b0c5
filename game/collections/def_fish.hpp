// The fish that the player can own, by their numbers from 1: how each swims in the hall's tank, and how the album
// shows it. Designers keep them in "data/fish.json"; what they cost stands in the shop's catalogue.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/display/image_def.hpp"
#include "game/frame/record.hpp"

struct fish_icon {
    std::string image;               // of "images/album/fish/"
    float width = 0, height = 0;
    float aq_anchor_y = 0.5f;        // the body's middle, by which it hangs in the album's tank
    float lock_x = 0;                // the body's middle from that of the picture
    RECORD_FIELDS(image, width, height, aq_anchor_y, lock_x);
};

struct fish_place {                  // in the popup of a locked fish, from the middle of its shine
    float offset_x = 0, offset_y = 0, scale = 1, lock_x = 0, lock_y = 0;
    RECORD_FIELDS(offset_x, offset_y, scale, lock_x, lock_y);
};

struct fish_mouth {                  // from the sprite's middle
    float x = 0, y = 0;
    RECORD_FIELDS(x, y);
};

struct fish_def {
    bool is_free = false;            // owned from the start
    bool is_eel = false;             // lives in a hole of the ground
    bool swim_horizontal = false;    // stays level and only turns left and right
    image_def sprite;                // in data also its sheet alone, "images/fish/f1_f1"
    std::optional<fish_mouth> mouth; // absent: the middle of the right edge
    float min_scale = 0.8f, max_scale = 1;
    fish_icon album_icon_big, album_icon_small;
    fish_place popup;
    RECORD_FIELDS(is_free, is_eel, swim_horizontal, sprite, mouth, min_scale, max_scale, album_icon_big,
                  album_icon_small, popup);
};

namespace def_fish {

const std::vector<fish_def>& list();
const fish_def* find(int fish);      // null: there is none of that number

}  // namespace def_fish
