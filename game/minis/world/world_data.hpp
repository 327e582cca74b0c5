// The pets' world as designers describe it in "data/minis_world.json": where each pet stands on the maps, which pets
// share a page of the book, and what the gift of that page holds and how it comes out.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/display/display_object.hpp"
#include "game/frame/record.hpp"

struct gift_pose {
    double delay = 0, time = 0;            // ms
    std::optional<float> x = {}, y = {}, scale = {}, rotation = {}, alpha = {};

    RECORD_FIELDS(delay, time, x, y, scale, rotation, alpha);
};

struct gift_motion {
    gift_pose start, middle, end;
};

struct gift_piece {
    std::string type;                      // "dress", "hat" or "glasses"
    int id = 0;
    bool ignore_holes = true;              // its outline runs around it, not inside of it
    gift_motion motion;
};

struct gift_set {
    std::string name;
    std::vector<gift_piece> pieces;
    gift_motion contents;                  // of all together
};

struct gift_shape {
    std::string name;                      // "box" or "round"
    std::string pictures;                  // the beginning of the names of outlines, mask and shadow
    float width = 0, height = 0;
    float fill_empty = 0, fill_full = 0;   // y of the veil
};

struct book_page {
    std::vector<int> mini_ids;             // upper left, upper right, lower left, lower right
    gift_set gift;
    gift_shape shape;
};

namespace world_data {

const std::vector<std::string>& maps();    // pictures
engine::point place_on_map(const std::string& mini);
const std::vector<book_page>& pages();     // without those of a pack that is off
int page_of(int mini_id);                  // from 1; 0: it is in none
void place_in_entry(std::string_view part, engine::display_object& object);  // of the book: "egg", "star_1" …

}  // namespace world_data
