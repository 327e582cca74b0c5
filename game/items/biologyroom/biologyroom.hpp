// The things of the biology room that do something: garden, terrarium, projector and nursery. Each installer stands in
// a file with the name of its thing.
#pragma once

class room_item;

void add_fertilizer_functions(room_item& bag);             // pours, like the watering can
void add_plant_functions(room_item& plant);                // sways
void add_position_debug_functions(room_item& book);        // a tap on it counts
void add_pot_functions(room_item& pot);                    // a seed grows in it
void add_terrarium_functions(room_item& tank);             // an animal grows up in it
void add_watering_can_functions(room_item& can);
