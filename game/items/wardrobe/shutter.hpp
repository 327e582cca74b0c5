// The blind in front of the clothes: it follows the finger up and down, and settles with a little bounce.
#pragma once

class room_item;

void add_shutter_functions(room_item& shutter);
