// Who listens to what: for developers who look for a listener that stays too long, or for one that is missing.
#pragma once

#include "engine/events.hpp"

namespace engine::events {

// {"key": ["heads_up_display", …], …} in the order in which they are called, by event; the steps of the loop come as
// "(enter frame)" and the like.
json all_listeners();

}  // namespace engine::events
