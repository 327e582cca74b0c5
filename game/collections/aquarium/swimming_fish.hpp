// Swims about the tank at one of six depths, goes round what stands there, and hurries to fingers and to food.
#pragma once

#include <memory>

#include "game/collections/aquarium/tank_fish.hpp"

class aquarium_tank;
struct particle;

using fish_food = std::vector<std::shared_ptr<particle>>;

class swimming_fish : public tank_fish {
public:
    swimming_fish(int fish, aquarium_tank& tank, int band);

    int band() const { return band_; }                              // 1 is farthest back
    void swim_to(engine::point there) { destination_ = there; }
    void swim(fish_food& food);                                     // a step; who goes for a piece takes it out

    // A hurry falls back to 1, a little with each step.
    static float calmed(float multiplier, float factor) {
        return multiplier * factor < 1.01f ? 1 : multiplier * factor;
    }

private:
    void go_on_chasing();
    void chase(fish_food& food);
    void give_up_food();
    void wander();
    void move(float speed);
    void look_along(engine::point way);
    void change_layer(bool force = false);
    bool fits_into(int band) const;
    void check_if_stuck();

    aquarium_tank& tank_;
    int band_;
    float speed_, speed_multiplier_ = 1;   // points a thirtieth of a second
    engine::point destination_;
    std::shared_ptr<particle> prey_;
    int dont_eat_ = 0;                     // steps without appetite
    float previous_x_ = 0;
    int stuck_ = 0;                        // steps without getting anywhere
};
