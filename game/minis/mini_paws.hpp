// What a mini holds. The thing itself is hidden, and a picture of it lies in the paw. It goes back into the room
// when a clip says so, or at once; only the thermometer stays until the cold pad has come.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/frame/hook.hpp"
#include "game/rooms/room_item.hpp"

class mini;

class mini_paws {
public:
    explicit mini_paws(mini& mini) : mini_(mini) {}

    void take(room_item& item, const std::string& skin = {});  // `skin`: unless clips draw it themselves
    void put_down();
    void empty();                          // also the thermometer
    hook<void()> lost_thermometer;         // in that case

    bool hold(std::string_view item) const;
    room_item* latest() const;             // null: nothing
    void watch();                          // after every pose: how the thing lies in the paw

private:
    struct held_item {
        engine::ref<room_item> item;
        std::string skin;
    };
    void let_go(const held_item& held);

    mini& mini_;
    std::vector<held_item> held_;
    std::vector<engine::point> corners_;   // of the picture, as last seen
};
