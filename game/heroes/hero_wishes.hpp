// Now and then a hero dreams of something: a cloud over his head shows it. Touched, it takes him there, through this
// room or into another one. What heroes wish for, and where it is, designers keep in "data/heroes/wishes.json".
#pragma once

#include <string>

#include "engine/touch.hpp"

class hero;

class hero_wishes {
public:
    explicit hero_wishes(hero& hero) : hero_(hero) {}

    void was_made();                       // a new hero waits a little
    void consider();                       // at every breath
    void make(bool show, bool touched = false);

private:
    struct wish {
        std::string name, picture, scene;
        float x, y;                        // the spot in that room
        int direction;                     // x scale of the hero there; 0: as he comes
        float width, height;               // of the cloud
    };
    static const std::vector<wish>& all();
    bool can_come_true(const wish& wish) const;
    bool is_far(const wish& wish) const;   // in this room; else he has what he wishes for before him

    void show_cloud();
    bool on_touch(const wish& wish, const engine::touch_event& event);
    void fulfil(const wish& wish);
    void go_to(const wish& wish);          // in this room
    void land(const wish& wish, bool far);

    hero& hero_;
    int last_ = -1;                        // his latest wish
};
