#include "game/items/chemistryroom/scarce_ingredients.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/helpers.hpp"

// The first is one of the two scarcest, the next one of four, the last one of six.
std::vector<int> draw_scarce_ingredients(std::vector<int> chosen) {
    constexpr std::size_t count = 3;
    const auto is_chosen = [&chosen](int id) { return std::ranges::find(chosen, id) != chosen.end(); };
    std::vector<int> others;
    for (const auto& each : def_ingredients::list())
        if (!is_chosen(each.id)) others.push_back(each.id);
    std::ranges::stable_sort(utils::shuffle_array(others), {}, [](int id) {
        return lib_database::get_potions_qty(def_ingredients::get(id).database_name());
    });
    while (chosen.size() < count) {
        const std::size_t candidates = std::min(others.size(), 2 * (chosen.size() + 1));
        const int drawn = others[std::size_t(engine::random_int(0, int(candidates) - 1))];
        if (!is_chosen(drawn)) chosen.push_back(drawn);
    }
    return chosen;
}
