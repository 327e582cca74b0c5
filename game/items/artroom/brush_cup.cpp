#include "game/items/artroom/artroom.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

// Its two brushes lean apart.
void add_brush_cup_functions(room_item& cup) {
    cup.on_insert = [](room_item& item) {
        if (item.id == "brush1") return insert_place{.x = 3, .y = 0, .r = -15};
        if (item.id == "brush2") return insert_place{.x = -3, .y = 0, .r = 20};
        return insert_place{};
    };
}

}  // namespace artroom
