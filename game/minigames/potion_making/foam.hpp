// Foam that swells over the pot's rim, drips down its wall and melts away.
#pragma once

#include "game/display/game_object.hpp"

namespace potion_making {

class pot;

// `looks` holds for all foams, `def` for this one.
void add_foam(pot& in, game_object& owner, const engine::json& def, const engine::json& looks);

}  // namespace potion_making
