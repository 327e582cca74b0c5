// Who takes a thing that is let go. All that is there is asked, and there is one answer, whatever else lies in it: what
// lies on another comes before that, the near before the far, and what stands in front before what is behind.
#pragma once

#include "game/rooms/drop_candidates.hpp"

class drop_taker {
public:
    drop_taker(dropped_item& dropped, const std::vector<drop_candidate>& candidates)
        : dropped_(dropped), item_(dropped.item), candidates_(candidates) {}

    room_item* find() const;  // null: nobody
    bool take();
    bool insert_into(room_item& object);
    bool rise_into(const drop_candidate& c);
    bool lie_on(const drop_candidate& c);

private:
    struct offer {
        room_item* taker;
        bool falls_in;                 // else it was only meant for it
        float way;                     // to its place
        bool is_taken = false;         // a seat: one like it may be free
        bool came_from_there = false;  // and all but lies there again
    };
    bool may_ask(const drop_candidate& c) const;
    std::optional<offer> ask(const drop_candidate& c) const;
    insert_answer try_place(room_item& object) const;
    room_item* free_seat_like(room_item& seat) const;
    bool is_over(const drop_candidate& c) const;
    bool is_before(const drop_candidate& c) const;
    bool falls_into(const drop_candidate& c) const;
    bool another_is_nearer(const drop_candidate& c) const;
    bool rests_on_item(const room_item& object) const;

    dropped_item& dropped_;
    room_item& item_;
    const std::vector<drop_candidate>& candidates_;
    std::vector<const room_item*> refused_;  // when it came to it
};
