// The toys and the box with four compartments as designers describe them in "data/minigames/classroom/alphabet.json".
#pragma once

#include <string>
#include <vector>

#include "engine/geometry.hpp"

namespace alphabet {

struct toy_def {
    std::string name, image;                 // the name in capital letters; it begins with the toy's letter
    float width = 0, height = 0;

    char letter() const { return name.front(); }
};

struct definitions {
    struct compartment {                     // places from the middle of the box
        engine::point card, landing;
        engine::box drop;
    };

    static const definitions& get();

    std::vector<toy_def> toys;
    std::vector<engine::colour> letter_colors;
    float box_y = 0;
    std::vector<compartment> compartments;
    engine::colour label_contour;

private:
    definitions();
};

}  // namespace alphabet
