// The things of the chemistry lab that do something. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;

namespace chemistryroom {

void add_balance_scale_functions(room_item& pan);                   // weighs what lies on it
void add_basket_ingredients_functions(room_item& basket);           // three for coins or a video
void add_changing_tube_functions(room_item& tube);                   // protective suits, on and off
void add_closet_ingredients_functions(room_item& closet);           // what the player has of them
void add_cooking_set_functions(room_item& set);                     // boils; pays for the potions made
void add_debug_potions_menu_functions(room_item& menu);             // developers give all heroes a potion
void add_device_functions(room_item& device);                       // mortar, grinder, bottle and pot
void add_digital_clock_functions(room_item& clock);
void add_eatable_potion_functions(room_item& bottle);               // for a hero
void add_experimental_tank_functions(room_item& tank);              // ice, water, steam
void add_left_container_functions(room_item& cupboard);             // heroes wash their hands there
void add_left_floor_container_functions(room_item& shelf);          // deeper at its right end
void add_objects_on_red_table_mini_functions(room_item& model);     // flask, volcano, lava lamp, crystal tree
void add_potato_functions(room_item& potato);                       // lights a lamp
void add_potions_functions(room_item& rack);                        // the player's, to be taken down
void add_scale_functions(room_item& scale);                         // tilts to the heavier side
void add_table_potion_functions(room_item& table);                  // the clean potion, or a surprise for sale

}  // namespace chemistryroom
