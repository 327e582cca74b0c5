// The little candles under pots and flasks of the lab: the flame grows from its wick, its shine fades in.
#pragma once

#include "game/rooms/room_item.hpp"

namespace chemistryroom {

inline void light_candle(room_item& stove, bool on, float size = 1) {
    constexpr float none = 0.001f;
    auto& flame = stove.part("candle_flame");
    if (on) flame.x_scale = flame.y_scale = none;
    const float grown = on ? size : none;
    stove.create_transition("light_up", flame,
                            {.alpha = on ? 1.0f : 0.0f, .x_scale = grown, .y_scale = grown, .time = 100});
    stove.create_transition("light_up_shine", stove.part("candle_flame_shine"),
                            {.alpha = on ? 0.3f : 0.0f, .time = 100});
}

}  // namespace chemistryroom
