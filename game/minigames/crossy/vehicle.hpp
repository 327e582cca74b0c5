// A car or truck, and the sledge of Christmas. How loud it is depends on how near the hero stands.
#pragma once

#include "game/minigames/crossy/definitions.hpp"
#include "game/minigames/crossy/field_sound.hpp"
#include "game/minigames/crossy/obstacle.hpp"

namespace crossy {

class vehicle : public obstacle {
public:
    explicit vehicle(const image_def& look);
    field_sound noise{{.loudest = 0.5f, .less_a_row = 0.1f, .rows = 5}};

    virtual void sound(int distance);        // rows
};

class sledge : public vehicle {
public:
    explicit sledge(const definitions& def);
    void sound(int distance) override;
};

}  // namespace crossy
