// Sheets of paper: flat in the hand, in perspective on the floor, bent into a bag or onto the copier's glass.
// On the floor they sink behind everything that stands there.
#pragma once

#include "engine/display/picture.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/room_item.hpp"

class paper {
public:
    explicit paper(room_item& item);

    void pose(const engine::corners& shape, double ms, engine::easing way = engine::easings::out_sine);
    bool shreding = false;                 // inside the shredder

private:
    void touched(const item_event& event);
    landing fall_from(engine::point place, drop_options options);
    void choose_place(landing& place, const item_event& event);
    bool may_sink();
    void sink(bool at_once);

    room_item& item_;
    engine::picture &sheet_, &shadow_;
    bool squezed_ = false;                 // its container gave it its pose
    std::optional<bool> sinks_;            // where it lies; absent: it falls elsewhere
};
