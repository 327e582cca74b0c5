// The heroes of a room: it makes them, steps their clips, lets them watch what is carried, and tells which of them, and
// which part of them, lies under a point. It also feeds them, and the minis, with what is released over a mouth.
#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "game/rooms/living.hpp"
#include "game/rooms/item_event.hpp"

class mini_character;
class room_object;

class room_heroes {
public:
    explicit room_heroes(room_object& room) : room_(room) {}

    living<hero_item> character_objects;
    living<room_item> incubators;                        // they join it when they are made
    engine::ref<room_item> eyes_follow_object;           // what the player carries

    // Made once; the same hero is answered again. Null: there is no such hero.
    hero_item* add_character(int id, float x, float y, bool is_sitting = false);
    hero_item* find(int id) const;

    // The nearest hero whose circle for that part holds the content point: "hand_front", "hand_back", "mouth", "head",
    // "hat", "glasses", "dress", "instrument"; none: the body.
    hero_item* point_in_character(float x, float y, std::string_view part = {}, float extra_radius = 0,
                                  bool skip_hazard_dress = false);
    struct hand {
        hero_item* hero = nullptr;
        bool front = true;
    };
    hand point_in_character_hand(float x, float y);      // where a holdable item was let go
    room_item* point_in_mini(float x, float y, bool released, room_item& food);  // the incubator

    void character_no_no(bool active, room_item& item, float dx = 0, float dy = 0);  // heroes shake their heads at it
    void check_char_conversation(room_item& seat, bool stop = false);
    void add_wardrobe_item(hero_character& hero, std::string_view kind, engine::display_object& shape);
    void food_touch(const item_event& event);

    void step();                                         // every frame

private:
    void check_characters_behind_curtain();
    void check_character_pos();
    void eyes_follow();

    room_object& room_;
    engine::ref<room_item> last_food_char_;              // a hero or an incubator whose mouth is open
};
