// The hall's fish tank: the fish that the player has put into the album's tank swim about in it, up to two eels come out
// of the sand, and all crowd to a finger on the glass and to food.
#pragma once

#include "game/collections/aquarium/swimming_fish.hpp"
#include "game/collections/aquarium/tank_scenery.hpp"

class aquarium_tank : public tank_scenery {
public:
    aquarium_tank();

    engine::group& band(int number) const;       // the group of a depth, from 1
    float speed_multiplier() const { return speed_multiplier_; }  // of all who swim

    const char* kind() const override { return "aquarium_tank"; }

private:
    void add_fish();
    void swim();
    fish_food food_in_water() const;
    void attract(engine::point finger);
    void next_fish_bubbles();

    std::vector<engine::ref<swimming_fish>> fishies_;
    float speed_multiplier_ = 1;
};
