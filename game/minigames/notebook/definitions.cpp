/*
 * Reads the notebook's JSON and deals the recipes out over its pages. The pages are first made
 * with their titles and doodles; then the recipes are taken in order and fill the rows of one page
 * after another, each driving away the doodles in its place.
 */
#include "game/minigames/notebook/definitions.hpp"

#include <cmath>

#include "engine/files.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace notebook {

using engine::json;

namespace {

constexpr float half_a_row = 25;               // doodles make room for recipes

}  // namespace

const json& table(std::string_view section) {
    return engine::files::data("data/minigames/chemistry/notebook.json").at(section);
}

std::vector<page_def> page_layout() {
    std::vector<page_def> pages;
    for (const json& described : table("page_layout")) {
        page_def& page = pages.emplace_back();
        page.title = described.value("title", 0);
        for (const json& drawing : described.at("drawings")) record::read(page.drawings.emplace_back(), drawing);
    }
    const auto rows = table("rows").at("y").get<std::vector<float>>();
    // Taken only now that the pages are complete, because growing the vector would invalidate the
    // iterator.
    auto page = pages.begin();
    for (const recipe_def& recipe : def_potions::recipes()) {
        if (const potion_def& potion = def_potions::get(recipe.potion); potion.disabled) {
            utils::print_debug("Chemistry notebook", "WARNING: potion disabled:", potion.potion_name, "recipe:",
                               recipe.recipe_id);
            continue;
        }
        // With four rows, the fifth enabled recipe moves on to the second page. Once the last page
        // is full, the remaining recipes are left out.
        if (page->recipes.size() == rows.size() && ++page == pages.end()) break;
        const float taken = rows[page->recipes.size()];
        // A row at y = 10 clears doodles between -15 and 35; one exactly 25 away stays.
        std::erase_if(page->drawings, [&](const doodle& each) { return std::abs(each.y - taken) < half_a_row; });
        // Only the address is kept, so the recipe list must outlive the layout.
        page->recipes.push_back(&recipe);
    }
    return pages;
}

engine::image& add_drawing(engine::group& to, int id, engine::point at) {
    auto& made = to.add<engine::image>(pictures + "notebook_drawing" + std::to_string(id) + ".png");
    made.x = at.x, made.y = at.y;
    return made;
}

}  // namespace notebook
