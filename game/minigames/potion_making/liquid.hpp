// What is in the pot. Each product gives it another look, which fades in over the last one.
#pragma once

#include "game/display/game_object.hpp"

namespace potion_making {

class liquid : public game_object {
public:
    liquid(std::string picture, float width);    // 0: as drawn

    // A colour step is what happens to the potion's own colours; null: nothing.
    void change_look(const engine::json& color_step, double time);
    engine::picture& surface() const { return *surface_; }

    const char* kind() const override { return "liquid"; }

private:
    std::string picture_;
    float width_;
    engine::ref<engine::picture> surface_;
};

}  // namespace potion_making
