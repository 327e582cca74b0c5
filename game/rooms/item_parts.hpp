// Builds what an item's definition lists: pictures, places for other things, nested items, buttons that lead to a
// scene. Every part is found in `items` by its name; one that holds others is a group, one of the first level a layer
// too. The answer are the properties of the parts that have some.
#pragma once

#include "game/rooms/room_item.hpp"

bool only_holds_others(const engine::json& part);  // it shows nothing of its own

game_object::named<engine::json> build_parts(room_item& item, const item_definition& definition, const room_item::source& from);

// Objects of other folders that a part may name: {"name": "aquarium", "object_id": "new_aquarium"}.
using part_maker = engine::display_object& (*)(engine::group& holder);
std::map<std::string, part_maker, std::less<>>& part_makers();
