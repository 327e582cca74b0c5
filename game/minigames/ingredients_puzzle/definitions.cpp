/*
 * Looks up sections of the puzzle's data by name and converts them to the types that the game
 * draws with.
 */
#include "game/minigames/ingredients_puzzle/definitions.hpp"

#include "engine/files.hpp"
#include "game/frame/utils/helpers.hpp"

namespace ingredients_puzzle {

using engine::json;

const json& table(std::string_view section) {
    return engine::files::data("data/minigames/chemistry/ingredients_puzzle.json").at(section);
}

std::vector<image_def> pictures(std::string_view section) {
    auto all = table(section).get<std::vector<image_def>>();
    // A name that starts with "images/" is already a full path; the others are put behind the
    // folder.
    for (image_def& each : all)
        if (!each.image.starts_with("images/")) each.image = table("folder").get<std::string>() + each.image;
    return all;
}

void put(engine::display_object& object, const json& place) { object.x = place.at("x"), object.y = place.at("y"); }

liquid liquid::of(int ingredient) {
    // Ingredients count from 1, the list from 0: ingredient 3 takes entry 2.
    const json& colours = table("fill_colors").at(std::size_t(ingredient - 1));
    return {utils::rgb2lua(colours.at("fill")), utils::rgb2lua(colours.at("top"))};
}

}  // namespace ingredients_puzzle
