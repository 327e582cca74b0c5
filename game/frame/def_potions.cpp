/*
 * Loads each section of the potion data on first use and keeps it for the whole run, so the
 * references and pointers given out stay valid. Ids come from a row's place in its section, and
 * lookups by id rely on that. The definitions also build their picture paths and the icon records
 * that offers show.
 */
#include "game/frame/def_potions.hpp"

#include <algorithm>

#include "engine/files.hpp"

namespace {

const std::string puzzle_folder = "images/minigames/chemistry/mg_ingredients/";
const std::string making_folder = "images/minigames/chemistry/potion_making/";

const engine::json& table(const char* section) { return engine::files::data("data/potions.json").at(section); }

// Rows in the order of their ids.
template <class Def>
std::vector<Def> numbered(const char* section, int Def::* id) {
    auto rows = table(section).get<std::vector<Def>>();
    // The first row gets 1. Moving a row changes its id, and with it the stock names that are
    // built from ids.
    for (std::size_t i = 0; i < rows.size(); ++i) rows[i].*id = int(i) + 1;
    return rows;
}

}  // namespace

std::string ingredient_def::picture() const {
    // Id 3 without a name gives "ingredient_c.png" in the puzzle folder. A given name is used as
    // the whole path, with no folder put before it.
    return name.empty() ? puzzle_folder + "ingredient_" + char('a' + id - 1) + ".png" : name;
}

engine::json ingredient_def::large_icon() const {
    engine::json icon = {{"image", picture()}, {"width", 75}, {"height", 75}};
    // Fields from the data replace the defaults of the same name; the others stay.
    icon.update(icon_big);
    return icon;
}

void from_json(const engine::json& from, pot_liquid& liquid) {
    // A bare string leaves the width at 0, so the liquid is shown as drawn.
    if (from.is_string()) liquid.name = from;
    else record::read(liquid, from);
}

std::string potion_def::picture() const { return making_folder + name; }
std::string potion_def::shadow_picture() const { return making_folder + shadow_name; }
std::string potion_def::liquid_picture() const { return making_folder + pot_potion.name; }
engine::json potion_def::icon() const {
    if (!outline_potion.is_null()) return outline_potion;
    return {{"image", picture()}, {"width", width}, {"height", height}, {"scale", 0.4}, {"outline", true}};
}

const std::vector<ingredient_def>& def_ingredients::list() {
    static const auto all = numbered("ingredients", &ingredient_def::id);
    return all;
}

// An id of 0 wraps round to a huge index, so `at` throws for it just as for one past the end.
const ingredient_def& def_ingredients::get(int id) { return list().at(std::size_t(id - 1)); }

const std::vector<int>& def_ingredients::ingredients_order() {
    static const auto order = table("ingredients_order").get<std::vector<int>>();
    return order;
}

const std::vector<potion_def>& def_potions::list() {
    static const auto all = [] {
        auto potions = numbered("potion_def_numbers", &potion_def::id);
        // Done before the list is published, so everyone sees a filled name: the fourth row
        // without one becomes "potion_4".
        for (potion_def& each : potions)
            if (each.database_name.empty()) each.database_name = "potion_" + std::to_string(each.id);
        return potions;
    }();
    return all;
}

const potion_def& def_potions::get(int id) { return list().at(std::size_t(id - 1)); }

const potion_def* def_potions::find(std::string_view image_name) {
    // `image_name` of a definition has no extension, so the one asked for must lose its own before
    // they are compared.
    if (image_name.ends_with(".png")) image_name.remove_suffix(4);
    const auto found = std::ranges::find(list(), image_name, &potion_def::image_name);
    return found == list().end() ? nullptr : &*found;
}

const potion_def* def_potions::that_does(std::string_view potion_name) {
    const auto found = std::ranges::find(list(), potion_name, &potion_def::potion_name);
    return found == list().end() ? nullptr : &*found;
}

const std::vector<int>& def_potions::potion_order() {
    static const auto order = table("potion_order").get<std::vector<int>>();
    return order;
}

const std::vector<recipe_def>& def_potions::recipes() {
    static const auto all = numbered("recipes", &recipe_def::recipe_id);
    return all;
}

const recipe_def* def_potions::find_recipe(int recipe_id) {
    // Checked before the subtraction, so 0 and negative ids give null instead of an exception.
    return recipe_id >= 1 && recipe_id <= int(recipes().size()) ? &recipes()[std::size_t(recipe_id - 1)] : nullptr;
}
