// What is drawn over a hero's head to make him beautiful: he poses for it, and every now and then it earns something.
#pragma once

#include <map>

#include "game/rooms/hero_item.hpp"

namespace musicroom {

class makeup {
public:
    explicit makeup(room_item& tool) : tool_(tool) {}

    hero_item* treat(engine::point head);      // the hero who has his head there; the one before is himself again
    void end();
    void hold(bool on);                        // shows a brush as it is in the hand

private:
    void pose(hero_item* hero);

    room_item& tool_;
    engine::ref<hero_item> model_;
    std::map<int, double> pays_again_;         // ms since launch, by hero
};

}  // namespace musicroom
