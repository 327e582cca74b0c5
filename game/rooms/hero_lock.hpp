// The lock of a hero who costs coins. It shows on the shelf only; a tap on it offers him for coins, or for a while for
// a video.
#pragma once

#include "engine/life.hpp"

class hero_item;

class hero_lock : public engine::mortal {
public:
    explicit hero_lock(hero_item& hero) : hero_(hero) {}

    void set(int price);                   // coins; 0 or an owned hero: no lock
    bool exists() const;                   // he costs coins and isn't owned
    bool shows_lock() const;
    bool shows_rent() const;               // the clock of a running rent
    void hide();
    void check(bool force = false);        // `force`: also while he is being dragged
    void offer();

private:
    void show(bool usable, bool rented, bool force);

    hero_item& hero_;
    int price_ = 0;
};
