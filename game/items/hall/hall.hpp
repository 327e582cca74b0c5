// The things of the hall that do something. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;

namespace hall {

void add_bag_functions(room_item& bag);                   // opens and holds things
void add_bell_functions(room_item& bell);
void add_cleaning_closet_functions(room_item& closet);    // offers the magic broom
void add_copier_functions(room_item& copier);
void add_diploma_functions(room_item& diploma);           // the best score of the road crossing
void add_door_back_functions(room_item& door);
void add_door_front_functions(room_item& door);
void add_door_functions(room_item& door);                 // to another room
void add_door_toilet_functions(room_item& door);
void add_doormat_functions(room_item& mat);
void add_fire_extinguisher_functions(room_item& extinguisher);
void add_fish_functions(room_item& fish);
void add_floor_functions(room_item& floor);
void add_mouse_hole_functions(room_item& hole);           // somebody lives there
void add_phone_functions(room_item& phone);
void add_shreder_functions(room_item& shredder);
void add_toilet_bin_functions(room_item& bowl);           // swallows what is dropped into it
void add_toilet_functions(room_item& toilet);
void add_tv_functions(room_item& tv);
void add_umbrella_stand_functions(room_item& stand);
void add_xmas_tree_functions(room_item& tree);

}  // namespace hall
