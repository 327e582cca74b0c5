/*
 * Sorts the ingredients not chosen yet by how many the player owns, and draws from the front of
 * that list until three are chosen or none is left.
 */
#include "game/items/chemistryroom/scarce_ingredients.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/helpers.hpp"

// The first is one of the two scarcest, the next one of four, the last one of six.
std::vector<int> draw_scarce_ingredients(std::vector<int> chosen) {
    constexpr std::size_t count = 3;
    std::vector<int> others;
    for (const auto& each : def_ingredients::list())
        if (std::ranges::find(chosen, each.id) == chosen.end()) others.push_back(each.id);
    // The shuffle comes first and the sort is stable, so kinds of equal stock stay in random
    // order.
    std::ranges::stable_sort(utils::shuffle_array(others), {}, [](int id) {
        return lib_database::get_potions_qty(def_ingredients::get(id).database_name());
    });
    for (int drawn = 0; chosen.size() < count && !others.empty(); ++drawn) {
        // With nothing chosen before, this gives 2, then 4 - 1 = 3, then 6 - 2 = 4, since those
        // drawn are gone from the list.
        const int candidates = std::min(int(others.size()), 2 * (int(chosen.size()) + 1) - drawn);
        const auto next = others.begin() + engine::random_int(0, candidates - 1);
        chosen.push_back(*next);
        others.erase(next);
    }
    return chosen;
}
