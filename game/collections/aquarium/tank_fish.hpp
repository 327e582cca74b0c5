// One of the player's fish in the hall's tank: its moving picture at a size of its own, and its mouth.
// What it does there is up to its kind: a `swimming_fish` or a `garden_eel`.
#pragma once

#include "engine/display/sprite.hpp"
#include "game/collections/def_fish.hpp"
#include "game/display/game_object.hpp"

class tank_fish : public game_object {
public:
    const fish_def& def;
    float w() const { return sprite_.w * size_; }  // as it lies in the water, whichever way it looks
    float h() const { return sprite_.h * size_; }
    engine::point mouth(float ahead = 0) const;    // in its group; or so many points in front of it

    const char* kind() const override { return "tank_fish"; }

protected:
    explicit tank_fish(int fish);
    engine::sprite& sprite_;

private:
    const float size_;
};
