// A cup in which toothbrushes lean apart.
#pragma once

class room_item;

namespace cafeteria {

void turn_bristles(room_item& brush);      // to the side to which it leans

}  // namespace cafeteria
