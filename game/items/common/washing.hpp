// Where heroes wash their hands as soon as they stand there: water that comes from the left, as they look.
#pragma once

#include <functional>

class hero_item;
class room_item;

bool faces_the_water(room_item& held);

// `reaches` tells who stands near enough.
void wash_hands_at(room_item& basin, std::function<bool(const hero_item&)> reaches);
