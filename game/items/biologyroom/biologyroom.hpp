// The things of the biology room that do something: garden, terrarium, projector and nursery. Each installer stands in
// a file with the name of its thing.
#pragma once

class room_item;

void add_position_debug_functions(room_item& book);       // a tap on it counts
