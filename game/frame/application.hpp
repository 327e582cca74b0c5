// The game's answers to the device: the back key, suspension and return; and what it says when it can't go on.
#pragma once

#include <string_view>

#include "engine/life.hpp"

namespace application {

void load();

// The player reads which scene can't be built, and why. Without the hall there is no game: it ends.
void tell_unbuilt(std::string_view scene);

// While somebody blocks the interface, every key is swallowed. Ends with the owner.
void block_interface(engine::mortal& owner, bool blocked);
bool interface_blocked();

}  // namespace application
