// The merging of cells as designers describe it in "data/minigames/biologyroom/merging.json": what each level looks
// like and earns, the dish, and the boosters with their prices.
#pragma once

#include <string>
#include <vector>

#include "game/display/image_def.hpp"

namespace merging {

struct definitions {
    struct level {
        int level = 1;                       // counts from 1; the last are the kings
        image_def sheet;
        float radius = 0;                    // of its body
        int points = 0;                      // for merging two of them, or for tapping a king
        std::string sound;                   // when one comes to be
    };
    struct booster {
        std::string id, label, popup;        // `label`: for analytics; `popup`: the offer
        image_def icon;
        float y = 0;                         // on the panel
        double time = 0;                     // ms; 0: it acts at once
        int price = 0;
        std::string video() const { return popup + "_video"; }
    };

    static const definitions& get();

    std::vector<level> levels;
    std::vector<image_def> medium, specks, rim;
    image_def fog, panel, button, button_pressed;
    std::vector<booster> boosters;
    float button_x = 0, back_y = 0;          // from the screen's left edge, from the panel's middle

    const level& king() const { return levels.back(); }

private:
    definitions();
};

}  // namespace merging
