// The doors to the other rooms: a tap opens one, and the button in its doorway leads through. Heroes can be carried
// through.
#pragma once

class room_item;

void add_door_functions(room_item& door);
