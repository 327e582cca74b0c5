// Where heroes wash their hands as soon as they stand there: they turn to the water, which comes from the left.
#pragma once

#include <functional>

class hero_item;
class room_item;

// `reaches` tells who stands near enough.
void wash_hands_at(room_item& basin, std::function<bool(const hero_item&)> reaches);
