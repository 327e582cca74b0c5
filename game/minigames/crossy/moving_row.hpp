// A row of things that come in at one side of the screen and leave at the other, one behind the other and equally fast.
// Its lane says when the next one comes, and what it is.
#pragma once

#include <vector>

#include "game/minigames/crossy/obstacle.hpp"

namespace crossy {

class moving_row {
public:
    // `speed`: points a step, to the left when it is above 0. `edge`: where things come in; on the other side they leave
    // so many points `farther` out.
    moving_row(int row, float speed, float edge, float farther = 0)
        : row(row), speed(speed), edge_(edge), end_(edge + farther) {}

    int row;                                 // in its lane
    float speed;
    double wait = 0;                         // ms until the next one may come

    void move();                             // a step: all go on, and who has left is gone
    bool is_due() const { return wait <= 0; }
    bool has_room(float gap) const;          // behind the newest one
    void add(obstacle& next, float y);

    const std::vector<engine::ref<obstacle>>& things() const { return things_; }  // oldest first
    obstacle* hits(float x) const;           // who runs over a hero standing there; null: nobody

    // As if it had been there for long: a lane comes into sight with its rows filled.
    void run_in(auto step) {
        for (float way = 0; way < 2 * edge_; way += std::abs(speed)) step();
    }

private:
    float side() const { return speed > 0 ? 1 : -1; }  // where they come from
    float edge_, end_;
    std::vector<engine::ref<obstacle>> things_;
};

}  // namespace crossy
