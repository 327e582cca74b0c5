// Paper that tears off under the finger that pulls it: towels, tissues. No more of it is offered than a room can do
// with; when a sheet is gone, the next one comes.
#pragma once

#include <string>
#include <vector>

class room_item;

struct tear_off {
    std::string part;                      // what hangs out, with its crease NAME_shadow
    std::string sheet;                     // the kind that it becomes
    int most;                              // of them in the room
    bool upwards;                          // how it is pulled
    float comes_from;                      // points; so much further inside the next one begins
    std::vector<const char*> sounds;       // one of them
};

void add_tear_off(room_item& holder, tear_off paper);
void add_torn_off_functions(room_item& sheet);
