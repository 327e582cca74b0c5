#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/hall/hall.hpp"
#include "game/items/load.hpp"
#include "game/rooms/installers.hpp"

void items::load_cafeteria() {
    installers("cafeteria") = {
        {"add_paper_towel_functions", add_paper_towel_functions},
        {"add_towel_holder_functions", add_towel_holder_functions},
    };
}
