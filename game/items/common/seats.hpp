// Chairs and pillows: heroes who sit on a pair of them start to talk. A pillow also gives way under the finger.
#pragma once

class room_item;

void add_chair_functions(room_item& chair);
void add_pillow_functions(room_item& pillow);
