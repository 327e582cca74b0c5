// Where on the floor a thing comes down that nobody takes: not behind what it can't be seen behind, nor below the
// screen.
#pragma once

#include "game/rooms/drop_taker.hpp"

class drop_floor {
public:
    drop_floor(dropped_item& dropped, std::vector<drop_candidate>& candidates, drop_taker& taker)
        : dropped_(dropped), candidates_(candidates), taker_(taker) {}

    bool come_forward();    // in front of all that would hide it; false: it stands there already
    void keep_on_screen();  // afterwards

private:
    void fall_behind(std::size_t number);  // of the candidates, or in front of it
    void stand_beside(const drop_candidate& c);
    void step_aside(const drop_candidate& last);

    dropped_item& dropped_;
    std::vector<drop_candidate>& candidates_;
    drop_taker& taker_;
    std::optional<std::size_t> in_front_of_;  // the last of them that it must not be behind
    float feet_ = 0;                          // the lowest foot of those
};
