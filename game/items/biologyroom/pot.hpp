// The flower pot. Its plant grows while it is watered, bears fruit to pick, withers after the harvest and begins anew;
// all of this is found as it was left. What it bears, and in which steps, is the plant's own: see pot_plants.cpp.
#pragma once

#include "engine/display/sprite.hpp"
#include "game/rooms/room_item.hpp"

namespace biologyroom {

class pot : public engine::mortal {
public:
    struct place {                             // where a fruit hangs, in the pot's coordinates
        const char* fruit;                     // its kind
        engine::point at;
        float angle, scale;                    // of its whole size; a negative one mirrors it
    };
    struct plant {
        const char* name;
        const char* harvest;                   // the room's list of what was picked
        const char* layer;                     // in front of the stalk or behind
        std::vector<place> places;
        int ripe;                              // how many steps the fruit takes
        bool spreads = false;                  // a harvest doesn't lie in one line: the first one picked lands lowest
    };
    pot(room_item& item, plant what);

    void water(bool on);                       // with each drop, and when the last one has fallen

protected:
    virtual std::string growing_sound() const = 0;
    virtual void grow(float) {}                // the part of the way done
    virtual double bear(int step, bool at_once) = 0;  // answers how many ms the step takes
    virtual void begin_to_wither() {}          // only its own parts, like the next
    virtual void wither() {}
    virtual void picked(room_item&) {}
    virtual void show_ripe() { wave({.mixed = true, .apart = 125, .time = 1250}); }  // to a touch

    struct waving {
        bool mixed;                            // as they come, not one after the other
        double apart, time;                    // ms, until it can be asked for again
    };
    void wave(waving how);

    const engine::ref<room_item>& fruit(int n) const { return fruits_[std::size_t(n)]; }
    int places() const { return int(what_.places.size()); }
    const place& place_of(int n) const { return what_.places[std::size_t(n)]; }
    void from_seed();                          // it grows once more

    room_item& item_;
    engine::sprite& growth_;

private:
    void next_step();
    void rest(bool at_once);
    void restore();
    void save();
    void hang_fruits(const std::vector<int>& numbers);
    void pick(room_item& fruit);
    void let_pick(bool on);
    int left() const;                          // fruits that still hang there
    void touched();
    void wobble();
    void wiggle(room_item& fruit, float angle, float shrink, double time, double delay = 0);
    void turn_to_dust();

    const plant what_;
    std::vector<engine::ref<room_item>> fruits_;
    int step_ = 0, drops_ = 0;
    bool grown_ = false, busy_ = false, decorating_ = false;
    engine::play_id sound_;
};

}  // namespace biologyroom
