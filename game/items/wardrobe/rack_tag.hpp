// The little tag of a piece that isn't the player's: what it costs, or that a video lends it to him, or a clock while
// it is lent.
#pragma once

#include "game/popups/image_button.hpp"
#include "game/rooms/clothes.hpp"

class room_item;

namespace wardrobe {

class rack_tag : public image_button {
public:
    rack_tag(room_item& rack, const clothes& kind, int piece, bool offered);

    std::function<void(const engine::touch_event&)> hand_on;  // a finger that goes on along the rack
    std::function<void()> changed;                            // bought or rented

    const char* kind() const override { return "rack_tag"; }

private:
    bool on_touch(const engine::touch_event& event);
    void press();

    room_item& rack_;
    const clothes& kind_;
    const int piece_;
    const bool asks_;                                         // by a popup; else a tap buys the piece
};

}  // namespace wardrobe
