// The things of the wardrobe that do something. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;

namespace wardrobe {

void add_clothes_functions(room_item& rack);
void add_shutter_functions(room_item& shutter);           // the blind in front of the clothes

}  // namespace wardrobe
