// A stain of paint on the floor. It shrinks for as long as the sponge moves over it, and stays as small as it got.
#pragma once

#include <string>

#include "game/rooms/room_item.hpp"

namespace artroom {

class stain {
public:
    explicit stain(room_item& item);

    void wipe();                               // one stroke of the sponge
    void stop();                               // the sponge has left it

    static std::string count_idx(int color) { return "stain_" + std::to_string(color); }

private:
    void pop_up();
    void clean();

    room_item& item_;
};

}  // namespace artroom
