#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/biologyroom/watered.hpp"
#include "game/items/common/potted_plant.hpp"

namespace biologyroom {

void add_plant_functions(room_item& item) {
    auto& plant = item.own<potted_plant>(item);
    item.own<watered>().water = [&plant](bool on) { plant.water(on); };
}

}  // namespace biologyroom
