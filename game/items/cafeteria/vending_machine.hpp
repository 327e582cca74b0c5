// Sells a snack for a token. It shows what it still has: only so many of a kind may be in the room.
#pragma once

#include "game/rooms/room_item.hpp"

namespace cafeteria {

class vending_machine : public engine::mortal {
public:
    explicit vending_machine(room_item& item);

    bool take(room_item& token);           // false: it isn't at the slot

private:
    void slide_in(room_item& token);
    void arm(bool on);
    void touched(const item_event& event);
    void sell(engine::display_object& picture);
    static void lean(room_item& snack, const engine::display_object& picture);
    void let_fall(room_item& snack, const engine::display_object& picture);
    void restock(bool at_first);

    room_item& item_;
    std::vector<engine::display_object*> snacks_;
    bool can_buy_ = false, takes_token_ = false;
};

}  // namespace cafeteria
