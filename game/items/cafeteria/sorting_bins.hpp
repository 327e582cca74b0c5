// Three bins side by side: paper, plastic, and what is left of food. They open for waste that is held over them, keep
// what belongs in, and throw out the rest.
#pragma once

#include <array>

#include "game/rooms/room_item.hpp"

namespace cafeteria {

class sorting_bins : public engine::mortal {
public:
    explicit sorting_bins(room_item& item);

    void offer(int number, bool on, bool no_anim);  // something is held over that one
    insert_answer take(room_item& waste, int number, const insert_request& request);

private:
    struct lid {
        bool open = false, held_over = false;      // the player's own choice is in the item's opened_doors
        int falling = 0;
    };
    void check(int number, bool no_anim = false);
    void fall_in(room_item& waste, int number, bool belongs_here);
    void throw_out(room_item& waste, int number);

    room_item& item_;
    std::array<lid, 3> lids_;
    engine::play_id sound_;
    bool refuses_ = false;                         // while it throws something out
};

}  // namespace cafeteria
