// The sums as designers describe them in "data/minigames/classroom/math.json": how hard the levels are, the four
// operations with their balloons, where the cards lie, and the stickers to be won.
#pragma once

#include <string>
#include <vector>

#include "engine/geometry.hpp"

namespace mathematics {

constexpr std::size_t sums_of_a_game = 3, cards_of_a_game = 5;

struct range {
    int low = 0, high = 0;                   // both included
    int any() const;
};

struct level {
    int min = 0, max = 0;                    // every result is between a tenth of `max` and `max`
    range sums, products;                    // what is added or subtracted; multiplied or divided
    range extra_sums, extra_products, extra_quotients;  // cards that answer nothing
};

struct operation {
    std::string name, sign;
    int place = 0;                           // of its balloon on the shelf, from 1
    int number = 0;                          // in the names of its pictures
};

struct definitions {
    struct balloon_part {
        std::string part;
        engine::point at;                    // from the lower end of the string
    };
    struct card_place {
        engine::point at;
        float tilt = 0;
    };

    static const definitions& get();

    std::vector<level> levels;
    std::vector<operation> operations;
    std::vector<balloon_part> balloon;
    float balloon_y = 0, weight_y = 0;       // on the shelf, from its middle
    std::vector<card_place> cards;
    std::vector<engine::colour> card_colors;
    engine::colour text_color;
    std::vector<std::string> stickers;       // their pictures, in the order of the classroom's board

private:
    definitions();
};

std::string picture(const std::string& name);  // of this game

}  // namespace mathematics
