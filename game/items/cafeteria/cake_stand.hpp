// The stand always offers a whole cake under a cover. Opened, it falls into pieces, which may be put back where they
// stood; when the last one has found another place, the next cake drops in.
#pragma once

#include <map>

#include "game/rooms/room_item.hpp"

namespace cafeteria {

class cake_stand : public engine::mortal {
public:
    explicit cake_stand(room_item& item);
    static cake_stand* in(const room_object& room);  // null: it has none

    void sell();                           // the whole cake
    void left(const room_item& piece);     // it rests elsewhere or was eaten

private:
    void serve(bool at_once);
    void open();
    void add_piece(const room_item& slice);

    room_item& item_;
    engine::ref<room_item> cake_;          // while it is covered nothing else finds room
    std::map<std::string, engine::point> places_;  // of the pieces that may still be put back, by name
};

}  // namespace cafeteria
