// The back key (Escape on a desktop, in the simulator also "q") and the keys of debug builds, given to their owners from the
// newest to the oldest. Who opens something that closes with the back key owns it until then; an owner may decline a key.
#pragma once

#include <functional>
#include <string>

#include "engine/life.hpp"

namespace engine {

struct key_event {
    std::string key;  // "back", "a" … "z", "f12", …
    bool down = true;
};

namespace keys {
void own(mortal& owner, std::function<bool(const key_event&)> handler);  // true: consumed
void release(mortal& owner);
bool owned_by_another(const mortal& object);                             // somebody above it owns the keys

void press(key_event key);  // by a window, a driver or a test; delivered in the next step
}  // namespace keys

}  // namespace engine
