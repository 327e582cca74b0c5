// What happens when something is let go over a hero or a mini: a hand takes what can be held, a mouth what can be
// eaten. Mouths open already while food is carried over them.
#pragma once

#include "game/rooms/room_heroes.hpp"

class mini_character;
class room_object;

class room_feeding {
public:
    explicit room_feeding(room_object& room) : room_(room) {}

    room_heroes::hand hand_for(room_item& item, engine::point finger);   // that would take it there; without a hero: none
    // True when the item has heard of the release; it is then held, or will be eaten.
    bool give_to_hand(room_item& item, const item_event& event);
    void food_touch(const item_event& event);
    room_item* point_in_mini(float x, float y, bool released, room_item& food);  // the incubator
    hero_item* who_waits() const;                        // with his mouth open for what is carried
    void finished(room_item& eater, room_item& food);    // both heed fingers again

private:
    room_item* eater_at(const item_event& event, room_item& food, bool released);
    void open_mouth(room_item* eater, bool open);
    void eat(room_item& eater, room_item& food);
    void swallow(room_item& eater, room_item& food);

    room_object& room_;
    engine::ref<room_item> last_food_char_;              // a hero or an incubator whose mouth is open
};
