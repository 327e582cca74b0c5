// Motion in steps: each begins when the one before it has ended.
#pragma once

#include "game/display/game_object.hpp"

// The object keeps it under `name` as it keeps a single transition, so the next one of that name takes its place.
void create_chain(game_object& owner, std::string_view name, engine::display_object& target,
                  std::vector<engine::transition_params> steps, bool endless = false);
