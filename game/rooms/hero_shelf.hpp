// The strip of heroes under a room, as the room engine uses it; game/heroes makes it.
#pragma once

#include "game/display/game_object.hpp"

class hero_item;

class hero_shelf : public game_object {
public:
    using game_object::game_object;
    virtual void insert_item(hero_item& hero) = 0;      // dropped here from the room
    virtual void remove_item(hero_item& hero) = 0;      // lifted off
    virtual void close_up() = 0;                        // who was lifted off stays away
    virtual void show(bool open) = 0;
    virtual void is_shown(bool open) = 0;               // the room's slide has ended
    virtual bool scroll_busy() const = 0;               // heroes are still sliding in or out
    virtual bool lets_out(const engine::touch_event& running) = 0;  // whom the finger holds; else it may scroll
};
