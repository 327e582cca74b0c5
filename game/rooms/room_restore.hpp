// Turns a room's saved entries back into the room that the player left. Holders come before what they hold, whatever
// the order in the file; an entry that makes no sense, or whose item fails, leaves the item where the layout put it.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "game/rooms/room_object.hpp"

class room_restore {
public:
    explicit room_restore(room_object& room) : room_(room) {}
    void run();

private:
    struct saved {
        std::string idx;
        engine::json entry;
        std::string parent_idx;
        int depth = 0;                     // how many holders of the file it is in
    };

    void read_entries();
    void each(const char* doing, const std::function<void(const saved&)>& work);
    int depth_of(const saved& item) const;
    void detach(const saved& item);
    room_item* find_or_make(const saved& item);
    hero_item* bring_hero(const saved& item);
    void restore(const saved& item);
    void put_in_place(room_item& item, const saved& from);
    bool put_into(room_item& item, room_item* parent);
    void find_place(room_item& item, const saved& from);
    void drop_the_rest();
    void drop_in_place(room_item& item);
    void scroll();
    void welcome_carried_hero();

    room_object& room_;
    std::vector<saved> entries_;
    std::set<std::string, std::less<>> restored_;
    std::vector<std::pair<engine::ref<room_item>, saved>> without_parent_;
};
