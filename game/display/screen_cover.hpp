// A surface over the whole screen: a background, a darkness, or what takes every touch.
#pragma once

#include "engine/display/picture.hpp"
#include "engine/stage.hpp"

class screen_cover : public engine::rectangle {
public:
    // In content coordinates; with `visible_area` the black bars are covered, too.
    explicit screen_cover(const engine::box& screen = engine::screen::play_area())
        : rectangle(screen.width(), screen.height()) {
        x = screen.centre().x, y = screen.centre().y;
    }
};
