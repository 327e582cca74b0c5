// A finished potion: it casts a shadow on the table once it is near it, shines there, and flies away at the end.
#pragma once

#include "game/frame/def_potions.hpp"
#include "game/display/game_object.hpp"

namespace potion_making {

class bottle : public game_object {
public:
    bottle(const potion_def& potion, engine::group& ground);

    void shine();
    void fly_to(engine::point on_screen, double arrival);     // ms from now, 1000 or more

    const char* kind() const override { return "bottle"; }

private:
    void cast_shadow();

    const potion_def& potion_;
    engine::ref<engine::display_object> shadow_;
};

}  // namespace potion_making
