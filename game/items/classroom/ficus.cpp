/*
 * A plant that rustles and can be watered: poured water switches its watering on, and the end of
 * the pouring switches it off. The look is read at each rustle, so a changed one is heard at once.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/potted_plant.hpp"
#include "game/items/common/poured_on.hpp"

namespace classroom {

void add_ficus_functions(room_item& item) {
    constexpr int christmas_look = 4;
    auto& plant = item.own<potted_plant>(item, [&item] {
        return item.current_id == christmas_look ? std::string("christmas_tree_shake_1") : potted_plant::rustle();
    });
    item.own<poured_on>(item, "water", [&plant](engine::point) { plant.water(true); }, [&plant] { plant.water(false); });
}

}  // namespace classroom
