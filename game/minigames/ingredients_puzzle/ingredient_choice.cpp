#include "game/minigames/ingredients_puzzle/ingredient_choice.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/helpers.hpp"

namespace ingredients_puzzle {

namespace {

constexpr std::size_t tubes = 3;

std::vector<int> asked_for() {
    constexpr auto variable = "ingredient_id_tab";
    std::vector<int> chosen;
    for (const int id : engine::scenes::variable(variable))
        if (chosen.size() < tubes && std::ranges::find(chosen, id) == chosen.end()) chosen.push_back(id);
    engine::scenes::set_variable(variable, nullptr);
    return chosen;
}

std::vector<int> scarce_first() {
    std::vector<int> all;
    for (const auto& each : def_ingredients::list()) all.push_back(each.id);
    std::ranges::stable_sort(utils::shuffle_array(all), {}, [](int id) {
        return lib_database::get_potions_qty(def_ingredients::get(id).database_name());
    });
    return all;
}

}  // namespace

// The first tube gets one of the two scarcest, the next one of four, the last one of six.
std::vector<int> retrieve_colors() {
    std::vector<int> chosen = asked_for(), others = scarce_first();
    std::erase_if(others, [&](int id) { return std::ranges::find(chosen, id) != chosen.end(); });
    while (chosen.size() < tubes) {
        const std::size_t candidates = std::min(others.size(), 2 * (chosen.size() + 1));
        const int drawn = others[std::size_t(engine::random_int(0, int(candidates) - 1))];
        if (std::ranges::find(chosen, drawn) == chosen.end()) chosen.push_back(drawn);
    }
    return chosen;
}

}  // namespace ingredients_puzzle
