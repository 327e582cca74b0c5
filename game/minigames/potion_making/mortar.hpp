// The first device: the player crushes the ingredient with the pestle. Then he carries the mortar itself to the pot
// and pours out the powder.
#pragma once

#include "game/minigames/potion_making/device.hpp"

namespace potion_making {

class pestle;

class mortar : public device {
public:
    explicit mortar(lab_table& table);

private:
    void let_in() override;
    void pummel(int strokes);
    void let_carry_it();
    void pour_dust();
    void pummel_pour_emission_change(std::size_t step);

    engine::ref<pestle> stick_;
    engine::play_id pickup_sound_;
};

}  // namespace potion_making
