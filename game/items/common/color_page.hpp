// A page of the colouring book with what the player made of it: each region in its colour, with a pattern and glitter
// on it, under the lines of the picture. The colouring game works on it, the art room shows the finished page.
#pragma once

#include <string>
#include <vector>

#include "game/display/game_object.hpp"

struct colored_region {
    int color = 27;                            // a swatch; this one leaves the region white
    int glitter = 0, pattern = 0;              // 1 to 3; 0: none
    std::string on_top;                        // "pattern" or "glitter": the one that was laid last

    void each_field(auto visit) {
        visit("color", color), visit("glitter", glitter), visit("pattern", pattern), visit("on_top", on_top);
    }
};

// Of each picture and region, as the file "art_colorbook_colors" has them; what it lacks is white.
std::vector<std::vector<colored_region>> load_colored_regions();

class color_page : public game_object {        // its origin is its middle
public:
    static constexpr float size = 281;         // of its lines; regions end there

    color_page(int picture, const std::vector<colored_region>& colors);  // pictures and regions count from 1

    void set_color(int region, int swatch);
    void set_glitter(int region, int glitter); // these two come to lie on top
    void set_pattern(int region, int pattern);

    const char* kind() const override { return "color_page"; }

private:
    void add_region(int region, const engine::json& part, const colored_region& state);
    engine::picture& part_of(int region, const char* what) const;
};
