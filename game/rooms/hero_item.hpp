// A hero as an item of a room: he can be carried, dropped, seated and fed like any other, turns the way he is pulled,
// and lives on the shelf when he isn't in the room. Heroes for coins are locked there until they are bought or rented.
#pragma once

#include "game/frame/services/heroes.hpp"
#include "game/rooms/hero_character.hpp"
#include "game/rooms/hero_lock.hpp"
#include "game/rooms/room_item.hpp"

class hero_item : public room_item {
public:
    hero_item(room_object& room, std::unique_ptr<hero_character> character, const hero_record& record, float x,
              float y);

    hero_character& character;
    const int hero_id;
    hero_lock lock{*this};

    bool in_inventory = false;                           // on the shelf
    bool can_eat = true, can_hit = true;
    bool is_on_screen = true, from_prev_room = false, is_in_changing_tube = false;
    bool is_playing_instrument = false;
    double last_delta_time;                              // ms since launch at his last animation step
    engine::ref<room_item> vessel;                       // at his mouth: he drinks or eats from it
    std::string can_hold_item_in;                        // the one seat without free hands where he may hold things
    std::optional<float> forced_p_x, forced_p_y;         // his place in a seat, in place of the seat's own

    hero_item* as_hero() override { return this; }
    int get_char_direction() const;                      // 1: his x axis points right on screen, -1: left
    void settle_into(const std::string& animation_mode); // a seat, or a place where he has landed
    void size_changed();                                 // by a potion: he stays in sight

    bool picked_on_move() const override { return true; }
    pick pick_up(const item_event& event, bool far_enough) override;
    void touch_began(const item_event& event) override;
    void touch_over(const item_event& event) override;
    engine::json state_entry() const override;
    engine::point get_origin_offset(const engine::box& drawn) const override;
    const char* kind() const override { return "hero_item"; }

private:
    void carried(const item_event& event);
    void lifted(const item_event& event);
    void turn_to(const item_event& event);
    void dropped(const item_event& event);
    void back_on_shelf(const item_event& event);
    void into_room(const item_event& event);

    std::string roster_name_;
    std::optional<worn_piece> pressed_clothes_;
    bool from_inventory_ = false;                        // this drag began on the shelf
    float fall_ = 0;                                     // points of his present fall
    float turned_at_ = 0;                                // x of the finger when he last turned
};
