// A piece of food as it lies on a serving bar: a picture and its shadow, no thing of the room yet. New ones fall in
// from above the screen.
#pragma once

#include <string>

#include "engine/display/display_object.hpp"

namespace cafeteria {

class bar_piece : public engine::group {
public:
    bar_piece(const std::string& id, engine::point place, bool with_shadow);

    void fall_in(double delay);
    bool is_falling() const { return is_falling_; }
    bool is_idle() const { return visible && !is_falling_; }

private:
    void cast_shadow();

    engine::display_object* shadow_ = nullptr;  // it stays on the bar while the piece falls
    float rest_y_, shadow_y_ = 0, shadow_alpha_ = 0;
    bool is_falling_ = false;
};

}  // namespace cafeteria
