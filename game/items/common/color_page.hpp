// A page of the colouring book with what the player made of it: each region in its colour, with a pattern and glitter
// on it, under the lines of the picture. The colouring game works on it, the art room shows the finished page.
#pragma once

#include <string>
#include <vector>

#include "game/display/game_object.hpp"
#include "game/frame/record.hpp"

struct colored_region {
    static constexpr int white = 27;           // the swatch of what isn't coloured
    int color = white;                         // a swatch
    int glitter = 0, pattern = 0;              // 1 to 3; 0: none
    std::string on_top;                        // "pattern" or "glitter": the one that was laid last

    bool is_colored() const { return color != white || glitter || pattern; }
    bool operator==(const colored_region&) const = default;
    RECORD_FIELDS(color, glitter, pattern, on_top);
};
using colored_page = std::vector<colored_region>;

// Of each picture and region, as the file "art_colorbook_colors" has them; what it lacks is white.
std::vector<colored_page> load_colored_regions();
void save_colored_regions(const std::vector<colored_page>& pages);  // soon

engine::colour colour_of_swatch(int swatch);

class color_page : public game_object {        // its origin is its middle
public:
    static constexpr float size = 281;         // of its lines; regions end there

    color_page(int picture, const colored_page& colors);  // pictures and regions count from 1

    void show(int region, const colored_region& state);

    int region_at(engine::point own) const;    // 0: none
    struct grid {
        std::vector<engine::point> cells;      // their middles, where the region is seen
        float cell_width, cell_height;
    };
    grid grid_of(int region) const;

    const char* kind() const override { return "color_page"; }

private:
    void add_region(const engine::json& part);
    engine::picture& part_of(int region, const char* what) const;
    void lay_glitter(int region, int glitter);
    void lay_pattern(int region, int pattern);

    const engine::json& parts_;
    std::vector<engine::group*> regions_;      // in drawing order
};
