#include "game/items/classroom/classroom.hpp"
#include "game/items/common/can.hpp"
#include "game/items/common/potted_plant.hpp"

namespace classroom {

void add_ficus_functions(room_item& item) {
    constexpr int christmas_look = 4;
    constexpr double dries_after = 100;        // ms after the last drop
    auto& plant = item.own<potted_plant>(item, [&item] {
        return item.current_id == christmas_look ? std::string("christmas_tree_shake_1") : potted_plant::rustle();
    });
    item.own<poured_on>("P_WATER_PARTICLES", [&item, &plant](engine::point) {
        plant.water(true);
        item.create_timer("dry", dries_after, [&plant] { plant.water(false); });
    });
}

}  // namespace classroom
