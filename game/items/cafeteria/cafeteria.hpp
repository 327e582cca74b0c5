// The things of the cafeteria that do something. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;

void add_bar_right_bin_functions(room_item& frog);         // swallows what nobody eats
void add_bread_food_functions(room_item& slice);           // the ground of a sandwich
void add_cake_functions(room_item& cake);
void add_cake_piece_functions(room_item& piece);
void add_cake_stand_functions(room_item& stand);
void add_clean_dirt_functions(room_item& sponge);
void add_color_round_table_functions(room_item& table);    // gets dirty where heroes eat
void add_dish_soap_functions(room_item& bottle);           // pours, like oil and toothpaste
void add_food_bag_functions(room_item& bag);               // packages: opened, emptied, thrown away
void add_gingerbread_bag_functions(room_item& sack);
void add_milk_box_functions(room_item& box);
void add_oil_functions(room_item& bottle);                // sauces and spices
void add_plate_functions(room_item& plate);
void add_sandwich_food_functions(room_item& food);
void add_serving_bar_functions(room_item& bar);            // has food without end
void add_soda_can_functions(room_item& can);
void add_toothpaste_functions(room_item& tube);
void add_washing_soap_functions(room_item& bottle);
