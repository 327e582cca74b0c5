#include "game/items/common/doors.hpp"
#include "game/items/common/paper.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"

namespace hall {

static constexpr float sheet_y = -26;  // of its middle: it looks out at the top, not at the bottom

static bool lies_upright(const room_item& item) { return item.properties.value("upright_in_bag", false); }

void add_bag_functions(room_item& bag) {
    add_door(bag, {"open_backpack", "close_backpack", {.opened = {"opened", "inside"}}});
    bag.on_tap = [&bag] { bag.open(bag.is_opened != true); };
    bag.on_insert = [](room_item& item) {
        if (item.owned<paper>()) return insert_place{.y = sheet_y};
        return lies_upright(item) ? insert_place{.r = 90} : insert_place{};
    };
    bag.after_remove = [](room_item& item) { if (lies_upright(item)) item.p_r = 0; };
    bag.open(false, true);
}

}  // namespace hall
