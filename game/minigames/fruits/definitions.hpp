// Fruits, what they can wear, and the boxes in which that lies, as "data/minigames/artroom/fruits.json" has them.
#pragma once

#include <string>
#include <vector>

#include "game/display/image_def.hpp"

namespace fruits {

struct fruit_def {
    int id = 0;                              // its place in the table, from 1
    int sort_index = 0;                      // its place on the shelf
    std::string picture;
    float width = 0, height = 0;
    bool locked = false;
    std::string name;                        // of a locked one, for analytics
    std::vector<std::vector<engine::point>> polygons;  // where it can be decorated, from its picture's middle

    bool contains(engine::point place) const;
};

struct addon_set {
    bool are_hands = false;                  // they turn about their wrists, and hold on with them
    std::vector<image_def> addons;
};

struct box_def {
    std::string picture;
    engine::point middle;                    // from the screen's
    int set = 0;                             // what lies in it, from 1
    image_def shadow;                        // from the box's foot
};

struct definitions {
    static const definitions& get();

    std::vector<fruit_def> fruits;           // by their ids, which begin with 1; so do the sets and the boxes
    std::vector<addon_set> sets;
    std::vector<box_def> boxes;

private:
    definitions();
};

}  // namespace fruits
