#include "game/items/common/common.hpp"
#include "game/items/common/tear_off.hpp"

void add_towel_holder_functions(room_item& holder) {
    add_tear_off(holder, {.part = "towel", .sheet = "paper_towel", .most = 4, .upwards = false,
                          .comes_from = 10, .sounds = {"wc_paper_tearoff_1", "wc_paper_tearoff_2"}});
}
