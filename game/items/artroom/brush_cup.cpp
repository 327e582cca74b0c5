#include "game/items/artroom/artroom.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

// Its two brushes lean apart.
void add_brush_cup_functions(room_item& cup) {
    cup.on_insert = [](room_item& item) {
        const engine::json& place = item.properties.at("in_cup");
        return insert_place{.x = place.at("x"), .y = 0, .r = place.at("r")};
    };
}

}  // namespace artroom
