// A patch of dirt that comes back every few minutes. It is cleaned in two steps: the bucket pours water on it, then the
// toilet broom scrubs the wet dirt until it is gone.
#pragma once

#include "game/items/common/rubbed_dirt.hpp"
#include "game/rooms/room_item.hpp"

class dirt {
public:
    explicit dirt(room_item& item);

    void clean();                                  // one stroke of the broom
    void spawn_water(std::optional<double> delay = {});  // ms; absent: the water is there at once
    bool takes_water() const { return !cleaned_ && !wet_; }
    bool within_reach(room_item& tool, engine::point offset) const;  // offset: of the best place for the tool

    static dirt* in(room_object& room);            // null: this room has none

private:
    void pop_up_drops();
    void gone();

    room_item& item_;
    rubbed_dirt rubbed_;
    bool cleaned_ = false, wet_ = false;
};
