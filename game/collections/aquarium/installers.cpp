/*
 * Registers by name how a room makes the tank inside a holder group, and how a room item gets the
 * food can's behaviour, which that item then owns.
 */
#include "game/collections/aquarium/aquarium_tank.hpp"
#include "game/collections/aquarium/food_can.hpp"
#include "game/collections/load.hpp"
#include "game/rooms/installers.hpp"
#include "game/rooms/item_parts.hpp"
#include "game/rooms/room_item.hpp"

void collections::load_aquarium() {
    part_makers()["new_aquarium"] = [](engine::group& holder) -> engine::display_object& {
        return holder.add<aquarium_tank>();
    };
    installers("collections/aquarium") = {
        {"add_aquarium_food_functions", [](room_item& can) { can.own<food_can>(can); }},
    };
}
