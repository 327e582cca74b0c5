// The game's answers to the device: the back key, suspension and return. It also keeps the short histories of scenes
// and touches that error reports carry.
#pragma once

#include "engine/life.hpp"

namespace application {

void load();

// While somebody blocks the interface, every key is swallowed. Ends with the owner.
void block_interface(engine::mortal& owner, bool blocked);
bool interface_blocked();

}  // namespace application
