// What a pencil of the colouring book does to a region: it colours it, rubs it out, or lays a pattern or glitter on it.
#pragma once

#include <vector>

#include "game/frame/record.hpp"
#include "game/items/common/color_page.hpp"

namespace coloring {

struct swatch {
    int id = 0;                              // its place in the table, from 1
    double sort_index = 0;                   // its place among the pencils
    bool eraser = false, locked = false;
    int pattern = 0, glitter = 0;            // 1 to 3
    float light = 0.8f;                      // how strongly the pencil shines

    bool is_texture() const { return pattern || glitter; }
    colored_region lay_on(colored_region region) const;  // a colour covers everything
    colored_region lift_from(colored_region region) const;

    RECORD_FIELDS(sort_index, eraser, locked, pattern, glitter, light);
};

const std::vector<swatch>& swatches();       // in the order of the pencils

}  // namespace coloring
