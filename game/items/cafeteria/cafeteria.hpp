// The things of the cafeteria that do something. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;

namespace cafeteria {

void add_bar_right_bin_functions(room_item& frog);         // swallows what nobody eats
void add_bathroom_container_functions(room_item& whale);   // heroes wash their hands in it
void add_bread_food_functions(room_item& slice);           // the ground of a sandwich
void add_cafeteria_clock_functions(room_item& clock);
void add_cafeteria_tv_functions(room_item& tv);
void add_cake_functions(room_item& cake);
void add_cake_piece_functions(room_item& piece);
void add_cake_stand_functions(room_item& stand);
void add_clean_dirt_functions(room_item& sponge);
void add_coin_bowl_functions(room_item& bowl);
void add_coin_functions(room_item& coin);
void add_color_round_table_functions(room_item& table);    // gets dirty where heroes eat
void add_cup_functions(room_item& cup);                    // for toothbrushes
void add_dish_soap_functions(room_item& bottle);           // pours, like oil and toothpaste
void add_food_bag_functions(room_item& bag);               // packages: opened, emptied, thrown away
void add_fridge_functions(room_item& fridge);
void add_fridge_ice_functions(room_item& dispenser);       // in its door
void add_gingerbread_bag_functions(room_item& sack);
void add_glass_functions(room_item& item);                 // for four drinks, and ice
void add_milk_box_functions(room_item& box);
void add_oil_functions(room_item& bottle);                 // sauces and spices
void add_pan_functions(room_item& pan);
void add_paper_box_functions(room_item& box);
void add_plate_functions(room_item& plate);
void add_sandwich_food_functions(room_item& food);
void add_serving_bar_functions(room_item& bar);            // has food without end
void add_soda_can_functions(room_item& can);
void add_sorting_bin_functions(room_item& bin);            // one of the …
void add_sorting_bins_functions(room_item& bins);
void add_stove_functions(room_item& stove);
void add_toothbrush_functions(room_item& brush);
void add_toothpaste_functions(room_item& tube);
void add_vending_food_functions(room_item& snack);         // of the machine
void add_vending_machine_functions(room_item& machine);
void add_washing_soap_functions(room_item& bottle);
void add_water_cooler_functions(room_item& cooler);

}  // namespace cafeteria
