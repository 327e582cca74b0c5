// The little tag of a piece that isn't the player's: what it costs, or that a video lends it to him, or a clock while
// it is lent.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/popups/image_button.hpp"
#include "game/rooms/clothes.hpp"

class room_item;

namespace wardrobe {

class rack_tag : public image_button {
public:
    // `row`: where it hangs. It outlives the tag, which is built anew whenever a rent begins or ends.
    rack_tag(room_item& rack, engine::scroll_view& row, const clothes& kind, int piece, bool offered);

    std::function<void()> changed;                            // bought or rented

    const char* kind() const override { return "rack_tag"; }

private:
    bool on_touch(const engine::touch_event& event);
    void press();

    room_item& rack_;
    engine::scroll_view& row_;
    const clothes& kind_;
    const int piece_;
    const bool asks_;                                         // by a popup; else a tap buys the piece
};

}  // namespace wardrobe
