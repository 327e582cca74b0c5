// Where on the floor a thing comes down that nobody takes: not behind what it can't be seen behind, nor below the
// screen.
#pragma once

#include "game/rooms/drop_taker.hpp"

class drop_floor {
public:
    drop_floor(dropped_item& dropped, std::vector<drop_candidate>& candidates, drop_taker& taker)
        : dropped_(dropped), candidates_(candidates), taker_(taker) {}

    void fall_behind(std::size_t number);  // of the candidates, from the first on; or in front of it
    void keep_on_screen();                 // after the last

private:
    void stand_beside(const drop_candidate& c);
    void step_aside(const drop_candidate& last);

    dropped_item& dropped_;
    std::vector<drop_candidate>& candidates_;
    drop_taker& taker_;
    std::optional<std::size_t> in_front_of_;  // the last of them that it must not be behind
    float feet_ = 0;                          // the lowest foot of those
};
