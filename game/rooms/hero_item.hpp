// A hero as an item of a room: it can be carried, dropped, seated and fed like any other, turns the way it is pulled, and
// lives on the shelf when it isn't in the room. Heroes for coins are locked there until they are bought or rented.
#pragma once

#include "game/rooms/hero_character.hpp"
#include "game/rooms/room_item.hpp"

struct hero_record;

class hero_item : public room_item {
public:
    hero_item(room_object& room, std::unique_ptr<hero_character> character, const hero_record& record, float x, float y);

    hero_character& character;
    int hero_id;

    bool in_inventory = false, from_inventory = false;  // on the shelf; this drag began there
    bool can_eat = true, can_hit = true;
    bool is_on_screen = true, is_behind_curtain = false, from_prev_room = false, is_in_changing_tube = false;
    double last_delta_time = 0;                          // ms since launch at its last animation step
    std::string can_hold_item_in;                        // the one seat without free hands where it may hold things
    std::optional<float> forced_p_x, forced_p_y;         // where a seat is left to, in place of the seat's own point
    bool is_playing_instrument = false;

    hero_item* as_hero() override { return this; }
    int get_char_direction() const;                      // 1: its x axis points right on screen, -1: left

    // The lock of a hero for coins; only the shelf shows it.
    void check_locked(bool force = false);
    void lock_touch();                                   // offers it for coins or for a video
    bool shows_lock() const;
    bool shows_rent() const;
    void set_dark(bool on);

    const char* kind() const override { return "hero_item"; }
};
