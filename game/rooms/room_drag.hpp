// What the room does while the player carries something through it: it takes it out of its holder, scrolls along at the
// edges of the screen, opens bins under it, lets it land where the search says, and writes down where that was.
#pragma once

#include "game/rooms/room_item.hpp"

class room_drag : public engine::mortal {
public:
    explicit room_drag(room_object& room) : room_(room) {}

    void listen_to(room_item& item);       // its drags come here
    void move_room(bool on, float speed = 0);  // scrolls under a held item, points a step
    void update_move();                        // every frame

    // Takes the item out of the one that holds it, with the hooks of both.
    void take_out(room_item& item, bool dragged);

    // It is where it was lifted, but for a tremble of the finger. Events tell it: `is_back`.
    bool is_back(const room_item& item, const item_event& event) const;
    bool may_come_back(const room_item& item) const { return item.is_focus && is_back(item, finger_); }
    void forget_place(room_item& item);    // somebody else has it
    // Where a snapping item flies back to; untold, it is where it was first taken.
    void set_home(room_item& item, engine::group& parent, engine::point at);

    landing come_down(room_item& item, const item_event& event);  // what is let go, thing or hero

private:
    void on_moveable_item_event(const item_event& event);
    void on_snapable_item_event(const item_event& event);
    void limit_reached(room_item& item, const drag_limits& limits);
    void lift(room_item& item);
    void release(room_item& item, const item_event& event);
    std::optional<landing> put_back(room_item& item, const item_event& event);
    void fly_home(room_item& item);
    bool is_below_rim(const room_item& item) const;

    struct home : engine::mortal {         // where a snapping item belongs
        engine::ref<engine::group> parent;
        float x = 0, y = 0;
    };

    room_object& room_;
    engine::ref<room_item> pulled_out_;    // not yet over the rim of what held it
    float room_speed_ = 0;
    item_event finger_;                    // on what is carried, when it was last heard
    engine::point room_at_;                // on the screen, then
};
