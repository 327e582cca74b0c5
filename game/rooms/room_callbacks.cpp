#include "game/rooms/room_callbacks.hpp"

#include "game/rooms/room_item.hpp"

void run_room_callback(std::string_view name, room_item& item) {
    if (name == "is_on_callback") item.remember("turn", item.is_on, true);
    if (name != "is_opened_callback") return;
    if (item.opened_doors.empty()) item.remember("open", item.is_opened.value_or(false), true);
    else item.remember("open", item.opened_doors, true);
}
