// Who takes a thing that is let go: what it was meant for, and what it falls into on its way down.
#pragma once

#include "game/rooms/drop_candidates.hpp"

class drop_taker {
public:
    drop_taker(dropped_item& dropped, const std::vector<drop_candidate>& candidates)
        : dropped_(dropped), item_(dropped.item), candidates_(candidates) {}

    room_item* aimed_at() const;
    bool catches(const drop_candidate& c);
    bool insert_into(room_item& object);
    bool rise_into(room_item& object);

private:
    std::optional<engine::point> way_to_its_place(room_item& taker) const;
    bool is_inside(const drop_candidate& c) const;
    bool another_is_nearer(const drop_candidate& c) const;
    bool rests_on_item(const room_item& object) const;

    dropped_item& dropped_;
    room_item& item_;
    const std::vector<drop_candidate>& candidates_;
};
