// The things of the schoolyard that do something. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;

namespace gym {

void add_ball_functions(room_item& ball);
void add_basket_table_functions(room_item& table);        // what is thrown into it falls through
void add_board_functions(room_item& board);               // the exercises that the whistles call
void add_bush_particles_functions(room_item& bush);       // rustles
void add_cars_functions(room_item& street);
void add_clouds_functions(room_item& sky);
void add_door_fence_functions(room_item& gate);
void add_front_bush_functions(room_item& bush);           // bears fruit
void add_front_bush_left_functions(room_item& bush);      // outlines, as they usually are
void add_front_bush_right_functions(room_item& bush);
void add_front_particles_functions(room_item& yard);      // leaves or snow over everything
void add_growing_plant_functions(room_item& plant);       // bears fruit once it is watered
void add_mole_functions(room_item& mole);
void add_oak_tree_functions(room_item& oak);
void add_oak_tree_obstacle_functions(room_item& crown);
void add_outline_functions(room_item& obstacle);          // a round edge in place of a straight one
void add_pear_tree_functions(room_item& tree);
void add_playground_spot_functions(room_item& spot);
void add_pony_functions(room_item& pony);
void add_school_door_functions(room_item& door);
void add_seesaw_functions(room_item& seesaw);
void add_seesaw_seat_functions(room_item& seat);
void add_slide_functions(room_item& slide);
void add_slower_pos_slide_functions(room_item& strip);    // scrolls slower than the yard
void add_snail_functions(room_item& snail);
void add_whistle_functions(room_item& whistle);
void add_yard_can_functions(room_item& can);

}  // namespace gym
