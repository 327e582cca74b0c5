// The eyes of a skeleton: they follow something, a little behind it, and ease back to rest afterwards. Heroes and minis
// watch with them what the player carries.
#pragma once

#include <array>

#include "game/display/drawn_skeleton.hpp"

class following_eyes {
public:
    // `reach`: units that an eye moves at most.
    void init(drawn_skeleton& figure, std::array<std::string_view, 2> bones, float reach);
    void look_at(engine::display_object* target, float above = 0);  // points above its origin; null: straight ahead
    bool at_rest() const { return at_rest_; }  // clips may have them
    void update();                         // after the clips have moved the figure, unless they are at rest

private:
    struct eye {
        int bone = -1;
        engine::point rest, now;           // as the bone's own values measure them
    };
    bool move(eye& eye);

    std::weak_ptr<drawn_skeleton> figure_;
    float reach_ = 0, above_ = 0;
    std::array<eye, 2> eyes_;
    engine::ref<engine::display_object> target_;
    bool at_rest_ = true;
};
