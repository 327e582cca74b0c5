// The third device: every tap steams the ingredient, until a bubble of its gas floats in the globe.
#pragma once

#include "game/minigames/potion_making/gas_bubble.hpp"

namespace potion_making {

class steamer : public device {
public:
    explicit steamer(lab_table& table);

private:
    void start() override;
    bool tap(const engine::touch_event& e);
    void update();

    engine::ref<gas_bubble> bubble_;
    int progress_ = 0;                       // taps
};

}  // namespace potion_making
