// The bottles of the lab's potions: as pictures on shelves and tables, and as things that a hero can drink from.
#pragma once

#include "engine/display/picture.hpp"
#include "game/frame/def_potions.hpp"
#include "game/rooms/item_records.hpp"

class room_item;
class room_object;

namespace chemistryroom {

// A picture at a part of the size in which it is drawn.
engine::image& add_reduced(engine::group& to, const std::string& picture, float scale, engine::point size = {});

constexpr float bottle_scale = 0.4f;
engine::image& add_bottle(engine::group& to, const potion_def& potion);  // it stands on the group's origin
void add_bottle_shadow(engine::group& to, const potion_def& potion, float y);

item_placement eatable_potion(room_object& room, const potion_def& potion);
const potion_def& potion_in(const room_item& bottle);

}  // namespace chemistryroom
