/*
 * Places an inserted item by the x and r of its own "in_cup" property; an item without one gets
 * the default place.
 */
#include "game/items/artroom/artroom.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

// Its two brushes lean apart.
void add_brush_cup_functions(room_item& cup) {
    cup.on_insert = [](room_item& item) {
        const auto place = item.properties.find("in_cup");
        if (place == item.properties.end()) return insert_place();
        return insert_place{.x = place->at("x"), .y = 0, .r = place->at("r")};
    };
}

}  // namespace artroom
