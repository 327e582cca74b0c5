// A touch as the hooks of an item see it: what the engine tells, and what the room found out.
#pragma once

#include "engine/touch.hpp"

class room_item;
class hero_item;

struct item_event : engine::touch_event {
    item_event() = default;
    item_event(const engine::touch_event& event) : engine::touch_event(event), part(event.target) {}

    room_item* item = nullptr;
    engine::display_object* part = nullptr;  // the part that was touched, or the item itself
    double held_ms = 0;                      // since the finger came down
    bool not_moved = false;                  // a tap on what can't be carried
    bool is_back = false;                    // what is carried is where it lay, but for a tremble: nobody gets it
    bool limit_reached = false;              // held against the left or right edge of the screen
    bool dont_check_limit = false;
    hero_item* character = nullptr;          // who let go of an instrument
    bool removed = false;                    // forced: it was taken out of his hands
    std::optional<float> ground;             // where it comes down on the floor, if not under its foot

    bool began() const { return phase == engine::touch_phase::began; }
    bool moved() const { return phase == engine::touch_phase::moved; }
    // Also when it was cancelled, unlike touch_phase::ended: whoever holds something lets go of it either way.
    bool ended() const { return phase == engine::touch_phase::ended || phase == engine::touch_phase::cancelled; }
};

// The sides of the screen at which a dragged item is held.
struct drag_limits {
    bool x_min = false, x_max = false, y_min = false, y_max = false;
    float procent_reached = 1;
};
