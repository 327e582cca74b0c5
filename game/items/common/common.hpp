// Things that stand in several rooms, and what things of several rooms do. Each installer has a file of its name.
#pragma once

class game_object;
class room_item;
namespace engine {
class group;
}

void add_broom_container_functions(room_item& clip);      // closes round its broom
void add_bucket_functions(room_item& bucket);             // pours itself over the dirt
void add_ceiling_light_functions(room_item& lamp);        // a tap switches it, and it swings towards the finger
void add_dirt_functions(room_item& dirt);
void add_flower_decoration_functions(room_item& vase);    // another look with each tap
void add_multi_stack_insert_functions(room_item& piece);  // each catches the next one above itself
void add_paper_functions(room_item& sheet);
void add_toilet_broom_functions(room_item& broom);
void add_towel_holder_functions(room_item& holder);       // a towel tears off under the finger
void add_wall_rotate_functions(room_item& picture);       // the finger tilts it, and it springs back upright
void add_xmas_light_right_functions(room_item& lights);   // two glows that take turns

// What hangs from the owner's ceiling swings towards a touch there, by so many degrees, and comes to rest.
void swing_towards(game_object& owner, engine::group& hanging, float x, float angle);
