// The things of the biology room that have to do with its pets. Each installer stands in a file with the name of
// its thing.
#pragma once

class room_item;

namespace nursery {

void add_incubator_functions(room_item& incubator);

void add_chair_mini_with_potion_functions(room_item& chair);  // potion_chair.cpp
void add_biology_potion_functions(room_item& bottle);
void add_rental_box_functions(room_item& box);

// Held out to a pet, which takes them and gives them back
void add_baby_bottle_functions(room_item& bottle);
void add_toy_functions(room_item& toy);
void add_balloon_functions(room_item& toy);               // hovers
void add_toy_bubble_functions(room_item& wand);
void add_heating_pad_functions(room_item& pad);           // medicine.cpp
void add_thermometer_functions(room_item& thermometer);
void add_cold_pad_functions(room_item& pad);

// Moved over a pet
void add_biology_cream_functions(room_item& pot);         // cream.cpp
void add_beauty1_functions(room_item& bottle);            // shampoo.cpp
void add_beauty5_functions(room_item& towel);             // grooming_tools.cpp
void add_beauty6_functions(room_item& brush);
void add_grooming_functions(room_item& sponge);
void add_beauty_parfume_functions(room_item& bottle);     // perfume.cpp

}  // namespace nursery
