// Which things of a room can be redecorated, where their edit buttons stand, and what changes together with them.
// Designers keep this in data/shop_item_links.json; it is read once.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "game/frame/record.hpp"

namespace def_shop_item_links {

struct shop_item_link {
    std::string direction;                // "up" or "down"; drawn by lot once if the table doesn't say
    float x = 0, y = 0;                   // of the button, from the item's origin
    std::string def, item_id;             // the section and the list of its looks
    std::vector<std::string> linked;      // items that change with it at once …
    bool remove_linked = false;           // … or only when the room is built again
    bool slider = false;                  // its looks can be tinted
    std::string linked_to;                // it has no look of its own, but this item's

    RECORD_FIELDS(direction, x, y, def, item_id, linked, remove_linked, slider);
};

using room_links = std::map<std::string, shop_item_link, std::less<>>;
const room_links& room(std::string_view room_name);             // by item name

struct master {
    std::string name;                     // under which the player's choice is stored
    const shop_item_link* link = nullptr; // null: the item can't be changed
};
master master_of(std::string_view room_name, const std::string& item);  // itself, unless it follows another

}  // namespace def_shop_item_links
