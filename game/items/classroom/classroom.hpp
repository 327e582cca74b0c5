// The things of the classroom that do something. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;

namespace classroom {

// What the small games leave here
void add_bookshelf_functions(room_item& shelf);
void add_geometry_functions(room_item& shape);             // on the shelf, in the colour of its paper
void add_sandbox_functions(room_item& sandbox);
void add_sticker_functions(room_item& sticker);
void add_stickers_board_functions(room_item& board);       // full, it turns into coins
void add_toybox_functions(room_item& box);

// The blackboard
void add_chalk_board_functions(room_item& board);
void add_chalk_functions(room_item& chalk);
void add_chalk_tray_functions(room_item& tray);
void add_sponge_functions(room_item& sponge);

// Plants and animals
void add_ficus_functions(room_item& ficus);
void add_pet_food_functions(room_item& can);
void add_stick_bug_functions(room_item& glass);
void add_terrarium_functions(room_item& tank);
void add_watering_can_functions(room_item& can);

// Toys
void add_abacus_functions(room_item& abacus);
void add_balloon_functions(room_item& balloon);
void add_chemistry_functions(room_item& set);              // a flame under a flask
void add_clock_functions(room_item& clock);
void add_computer_functions(room_item& computer);
void add_globe_functions(room_item& globe);
void add_light_switch_functions(room_item& lamp);          // of the planets
void add_microscope_functions(room_item& microscope);
void add_snowglobe_functions(room_item& globe);
void add_space_functions(room_item& sky);                  // planets on strings

}  // namespace classroom
