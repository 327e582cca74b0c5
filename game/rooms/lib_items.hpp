// What the room engine keeps between rooms.
#pragma once

namespace lib_items {

inline int char_to_next_room = 0;      // the hero who is being carried into the next room; 0: nobody

}  // namespace lib_items
