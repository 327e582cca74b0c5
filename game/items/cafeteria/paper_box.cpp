/*
 * Sets up a box from which sheets of paper are torn off upwards, leaving the work to add_tear_off.
 */
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/tear_off.hpp"

namespace cafeteria {

void add_paper_box_functions(room_item& box) {
    add_tear_off(box, {.part = "paper", .sheet = "paper", .most = 3, .upwards = true, .comes_from = 3,
                       .sounds = {"tisues_tearoff"}});
}

}  // namespace cafeteria
