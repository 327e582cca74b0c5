// The candle under the pot. Once the pot is full, a touch lights it, and the cooking begins.
#pragma once

#include "game/display/game_object.hpp"

namespace potion_making {

class candle : public game_object {
public:
    candle();

    engine::callback<void()> beckons;        // while it waits to be lit
    void wait_for_light(std::function<void()> lit);
    void put_out();

    const char* kind() const override { return "candle"; }

private:
    void hint_candle();
    void light();
};

}  // namespace potion_making
