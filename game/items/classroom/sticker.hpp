// A place on the stickers board. Its sticker is hidden until it has been won; a new one comes in with a shine.
#pragma once

#include "game/rooms/room_item.hpp"

namespace classroom {

class sticker {
public:
    explicit sticker(room_item& item) : item_(item), picture_(item.part("sticker")) {}

    void show() { picture_.visible = true; }
    void arrive();                             // soon after the room has been built
    bool is_new() const { return is_new_; }
    engine::display_object& take_off();        // as it is, without its shine

private:
    void drop_in();

    room_item& item_;
    engine::display_object& picture_;
    bool is_new_ = false;
};

}  // namespace classroom
