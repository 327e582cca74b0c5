// The looks of the texts on popups: dark brown for headings, white on what is coloured.
#pragma once

#include "engine/display/text.hpp"

namespace popup_looks {

struct look {
    float size;
    engine::colour tint = {};

    engine::text_style style(float wrap = 0) const { return {.size = size, .tint = tint, .wrap = wrap}; }
};

inline constexpr engine::colour dark_brown{123 / 255.f, 35 / 255.f, 0};

inline constexpr look title{14, dark_brown}, text{12}, info{10, dark_brown};
inline constexpr look button{12}, button_info{12, dark_brown}, price{20}, reward{20};

}  // namespace popup_looks
