// The game's answers to the device: the back key, suspension and return.
#pragma once

#include "engine/life.hpp"

namespace application {

void load();

// While somebody blocks the interface, every key is swallowed. Ends with the owner.
void block_interface(engine::mortal& owner, bool blocked);
bool interface_blocked();

}  // namespace application
