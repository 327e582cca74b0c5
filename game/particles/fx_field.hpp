// A place that particles notice: it pulls, pushes or ends those that pass, or only tells that they came and went.
#pragma once

#include "game/particles/particle.hpp"

// Its centre is compared with the particles' own places, so it is given in the coordinates of their group.
struct fx_field {
    enum class phase { enter, leave };

    std::string name;
    float x = 0, y = 0, rotation = 0;                // the heading of what pushes
    // 0 attract, 1 repel, 2 kill, 3 push, 4 set speed, 5 fade and shrink, other: nothing. A rectangle does 2 and 5.
    int mode = 0;
    float strength = 1, radius = 1;
    std::optional<engine::point> size;               // a rectangle of that width and height
    int fxID = 0;                                    // acts on types of the same number
    bool enabled = true, visible = false;            // the second shows its outline
    int uniqueID = 0;
    engine::callback<void(phase, fx_field&, particle&)> Listener;

    engine::ref<engine::group> outline;              // on the stage; the caller inserts it elsewhere

    void act(particle& on, double now, float step);
    void draw(engine::colour in);

private:
    void push(particle& on, float step, float distance);
};
