// Behaviours that items of any room share: lamps that hang from the ceiling, pictures that can be tilted, and things
// that stack on their own kind.
#pragma once

class room_item;

void add_ceiling_light_functions(room_item& lamp);
void add_wall_rotate_functions(room_item& picture);
void add_multi_stack_insert_functions(room_item& piece);
