// The scissors that follow the finger from dot to dot: the more dots wait for them, the faster they cut.
#pragma once

#include <deque>

#include "game/display/game_object.hpp"

namespace geometry {

class scissors : public game_object {
public:
    scissors();

    engine::callback<void()> caught_up;          // no dot waits for them any more
    engine::colour snippets;                     // that fly from the paper

    void look(float heading);                    // at once
    void go_to(engine::point place, float heading, engine::transition_params how);
    void turn_to(engine::point place);
    void cut_to(engine::point dot);
    void snip();                                 // in the air, to show what they do
    void leave(double delay = 0);                // by the nearest corner of the screen

    const char* kind() const override { return "scissors"; }

private:
    float turned(float heading) const;           // the rotation, the short way round
    void cut_next();
    void stop();
    engine::sprite& blades() const { return *item<engine::sprite>("blades"); }
    void open_and_close(bool on);

    std::deque<engine::point> dots_;
    std::size_t waited_ = 0;                     // behind the last dot
    bool is_cutting_ = false;
    engine::play_id sound_;
};

}  // namespace geometry
