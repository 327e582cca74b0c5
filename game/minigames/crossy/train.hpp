// A locomotive with some wagons behind it. Steam engines smoke.
#pragma once

#include <string>

#include "game/minigames/crossy/definitions.hpp"
#include "game/minigames/crossy/field_sound.hpp"
#include "game/minigames/crossy/obstacle.hpp"

namespace crossy {

class train : public obstacle {
public:
    explicit train(const definitions::train& look);
    ~train() override;

    field_sound noise{{.loudest = 1, .less_a_row = 0.075f, .rows = 7}};

private:
    void add_smoke(float x);
    std::string emitter_;                    // empty: no smoke
};

}  // namespace crossy
