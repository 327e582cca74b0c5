#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/common/potted_plant.hpp"
#include "game/items/common/poured_on.hpp"

namespace biologyroom {

void add_plant_functions(room_item& item) {
    auto& plant = item.own<potted_plant>(item);
    item.own<poured_on>(item, "water", [&plant](engine::point) { plant.water(true); }, [&plant] { plant.water(false); });
}

}  // namespace biologyroom
