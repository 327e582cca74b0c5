// The things of the biology room that have to do with its pets. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;

void add_incubator_functions(room_item& incubator);
