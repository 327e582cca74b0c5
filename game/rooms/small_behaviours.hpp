// Behaviours that items of any room share: lamps that hang from the ceiling, pictures that can be tilted, and things
// that stack on their own kind.
#pragma once

class game_object;
class room_item;
namespace engine {
class group;
}

void add_ceiling_light_functions(room_item& lamp);
void add_wall_rotate_functions(room_item& picture);
void add_multi_stack_insert_functions(room_item& piece);

// What hangs from the owner's ceiling swings towards a touch there, by so many degrees, and comes to rest.
void swing_towards(game_object& owner, engine::group& hanging, float x, float angle);
