// Blinds that a finger pulls up and down: they hang where they were let go, also at the next visit.
#pragma once

#include "game/rooms/item_event.hpp"
#include "game/rooms/room_item.hpp"

class blind {
public:
    struct reach {
        float raised, lowered;             // y of the cloth
    };
    blind(room_item& holder, engine::display_object& cloth, reach from_to);

    void touched(const item_event& event);
    void raise();                          // as far as it goes, with a bounce

private:
    void set_cover(float y);
    void settle();

    room_item& holder_;
    engine::display_object& cloth_;
    const reach reach_;
    float finger_ = 0;                     // y at the last move
    float last_shade_y_ = 0;               // of the cloth at its last sound
    engine::play_id rustle_, release_;
};
