// Heroes who share a tub, a sink or a cupboard stand side by side. Whoever comes in makes the others move over, as far
// as there is room.
#pragma once

class hero_item;
class room_item;

constexpr float room_for_a_hero = 28;  // his body; his head and his hands may lean out

void stand_side_by_side(room_item& box, hero_item& newest);
