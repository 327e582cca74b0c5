// What a finger means to an item. It tells taps, presses and drags from swipes that scroll the room, keeps what is
// carried on the screen, and pays for play with fractions of a coin.
#pragma once

#include "game/rooms/item_event.hpp"

class item_touch {
public:
    explicit item_touch(room_item& item) : item_(item) {}

    bool handle(item_event event);  // false: not the item's
    void set_bounds();              // after its size or facing changed

private:
    void carried(item_event& event);
    void picked_up(const item_event& event);
    void dragged(item_event& event);
    engine::box reach() const;  // of its origin, in content coordinates
    void released(item_event& event);
    void lie_as_before();
    void fixed(item_event& event);
    void pressed_long(const item_event& event);
    void tapped();
    void pay_for_drag();

    room_item& item_;
    engine::box limits_;                    // of its origin, in content coordinates
    engine::ref<engine::display_object> touch_began_;
    engine::point grab_;                    // finger minus origin
    engine::point prev_pos_;                // the middle of the item when the drag began
    engine::point pressed_at_;              // its origin when the finger came, which may wait before it picks it up
    engine::box finger_way_;                // as wide as the finger has moved with it, as high as it picked it up
    engine::point lay_at_;                  // its origin then, in the room, and how it was turned
    float lay_turned_ = 0;
    double began_ = 0;                      // ms
    bool limit_reached_ = false, outside_bounds_ = false;
};
