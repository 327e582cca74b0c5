// The pump of a perfume bottle: pressed again and again while it is held, each time with a cloud.
#pragma once

#include <string>

#include "game/rooms/room_item.hpp"

class perfume_pump {
public:
    struct look {
        const char* glass;                     // the part whose top goes down
        const char* air;                       // the room's layer in which the clouds hang
        engine::point nozzle;                  // from the bottle's origin
        std::string sound;
    };
    perfume_pump(room_item& bottle, look look);

    void press(bool on);

private:
    void spray() const;

    room_item& bottle_;
    const look look_;
    const int kind_;
};
