// What is out of place in a room that has come to rest: things that hang in the air, lie where nobody can take them, or
// belong to two at once. Whoever has played with a room for a while asks this at the end.
#pragma once

#include <string>
#include <vector>

class room_object;

std::vector<std::string> astray(room_object& room);  // each in words
