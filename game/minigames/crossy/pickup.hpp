// A find on the meadow: it hovers over its shadow in a turning shine, and special ones sparkle.
#pragma once

#include "game/minigames/crossy/def_crossy.hpp"

#include "game/display/game_object.hpp"

class pickup : public game_object {
public:
    pickup(const def_crossy& def, const def_crossy::pickup& look, int level_points);

    const int worth;                         // points
    const char* kind() const override { return "pickup"; }

private:
    void add_shine(const def_crossy& def);
    void hover(engine::display_object& item, engine::display_object& shadow, engine::point stretch);
    void sparkle(engine::display_object& star, float width, float height);
};
