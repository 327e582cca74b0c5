// The can of fish food: held over the hall's tank it tips over, rattles and pours. What lands among the fish is eaten.
#pragma once

#include "engine/sound.hpp"

class aquarium_tank;
class room_item;
struct item_event;

class food_can {
public:
    static constexpr auto food = "P_FOOD_CAN_PARTICLES_inner";  // the type of particle in the water

    explicit food_can(room_item& item);

private:
    void touched(const item_event& event);
    void get_ready(aquarium_tank& tank);
    void pour(aquarium_tank& tank);
    void stop();
    void stop_rattling();
    void tip(bool over);
    aquarium_tank* tank() const;
    bool is_over(aquarium_tank& tank) const;

    room_item& item_;
    bool is_tipped_ = false, rattles_ = false;
    int moves_ = 0;                      // over the tank, since the can is there
};
