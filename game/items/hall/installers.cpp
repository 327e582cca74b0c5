#include "game/items/hall/door.hpp"
#include "game/items/hall/floor.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"

void items::load_hall() {
    installers("hall") = {
        {"add_door_functions", add_door_functions},
        {"add_floor_functions", add_floor_functions},
    };
}
