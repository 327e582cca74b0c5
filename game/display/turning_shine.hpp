// Rays of light that turn slowly behind something new, won or worth taking.
#pragma once

#include <string_view>

#include "engine/display/picture.hpp"

class turning_shine : public engine::image {
public:
    explicit turning_shine(float size = 0, std::string_view picture = "images/album/fish_shine_overlay.png");
};
