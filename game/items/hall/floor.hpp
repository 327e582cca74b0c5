// The hall's floor: its strips lean towards the middle of the room, as boards do that run away from the viewer.
#pragma once

class room_item;

void add_floor_functions(room_item& floor);
