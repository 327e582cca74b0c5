// Which fish are in the hall's tank: the album's model of it writes that, the tank itself reads it.
#pragma once

#include <map>

namespace tank_stock {

std::map<int, int> load();                     // numbers of fish by their places in the model, from 1
void save(const std::map<int, int>& fish);

}  // namespace tank_stock
