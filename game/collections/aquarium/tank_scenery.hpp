// The hall's tank without its fish: sand, rocks and swaying plants behind glass, bubbles that rise from the ground, and a
// coral that puffs; at Christmas a lit tree stands in its place.
#pragma once

#include "game/display/game_object.hpp"

class tank_scenery : public game_object {
public:
    tank_scenery();

    engine::group& inside() const { return *layer("inside"); }  // the water: what is drawn in it ends at the glass

protected:
    // An air bubble from there to the surface; without a size, of any.
    static void add_bubble_at(engine::group& in, engine::point from, double delay, int percent_min = 75,
                              int percent_max = 100);

private:
    void add_pictures();
    void add_eel_holes();
    void next_ground_bubbles();
    void squash_coral();
    void puff();

    int last_spot_ = 0;
};
