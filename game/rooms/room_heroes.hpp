// The heroes of a room: it makes them, steps their clips, lets them watch what is carried, and tells which of them, and
// which part of them, lies under a point. Their conversations and head-shaking are started here too.
#pragma once

#include <string_view>

#include "game/rooms/item_event.hpp"
#include "game/rooms/living.hpp"

class hero_character;
struct worn_piece;
class room_object;

class room_heroes {
public:
    explicit room_heroes(room_object& room) : room_(room) {}

    living<hero_item> character_objects;
    living<room_item> incubators;                        // they join it when they are made
    engine::ref<room_item> curtain;                      // the same; whom it hides while it is "open" isn't reached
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
    hand point_in_character_hand(float x, float y);

    void character_no_no(bool active, room_item& item, float dx = 0, float dy = 0);  // he shakes his head at it
    void check_char_conversation(room_item& seat, bool stop = false);
    // Pulls the hat, glasses or dress off that was touched; the finger goes on with it.
    void add_wardrobe_item(hero_character& hero, const worn_piece& worn, const engine::touch_event& touch);

    void step();                                         // every frame

private:
    enum class need { him, hands, mouth };               // of one who may be eating or drinking
    std::vector<hero_item*> reachable(need what);        // in the room, not behind a curtain, and free for that
    void check_character_pos();
    void step_hero(hero_item& hero, double now);
    void eyes_follow();

    room_object& room_;
};
