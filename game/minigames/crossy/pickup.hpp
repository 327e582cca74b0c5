// A find on the meadow: it hovers over its shadow in a turning shine, and special ones sparkle.
#pragma once

#include "game/display/game_object.hpp"
#include "game/minigames/crossy/definitions.hpp"

namespace crossy {

class pickup : public game_object {
public:
    pickup(const definitions& def, const definitions::pickup& look, int level_points);

    const int worth;                         // points
    const char* kind() const override { return "pickup"; }

private:
    void add_shine(const definitions& def);
    void hover(engine::display_object& item, engine::display_object& shadow, engine::point stretch);
    void sparkle(engine::display_object& star, float width, float height);
};

}  // namespace crossy
