// The recipe notebook as designers describe it in "data/minigames/chemistry/notebook.json": what lies on the desk, what is
// drawn on its pages, and where the parts of a recipe stand.
#pragma once

#include <vector>

#include "game/display/image_def.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/record.hpp"

namespace notebook {

inline const std::string pictures = "images/minigames/chemistry/notebook/";

const engine::json& table(std::string_view section);

struct doodle {
    int id = 0;
    float x = 0, y = 0;
    bool flipped = false;

    RECORD_FIELDS(id, x, y, flipped);
};

struct page_def {
    int title = 0;                             // the doodle beside it; 0: the page has no title
    std::vector<doodle> drawings;
    std::vector<const recipe_def*> recipes;    // four at most
};

std::vector<page_def> page_layout();           // recipes of potions that are switched off are left out
engine::image& add_drawing(engine::group& to, int id, engine::point at);

}  // namespace notebook
