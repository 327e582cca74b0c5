// What a log of the running game shows: global events, analytics events, sounds asked for, addresses opened.
// The driver and tests listen; without them nothing is kept.
#pragma once

#include <functional>
#include <string_view>

#include "engine/events.hpp"

namespace engine {

using recorder = std::function<void(std::string_view kind, std::string_view name, const json& fields)>;
void set_recorder(recorder listener);  // empty: none

// `kind` is "global", "analytics" or "sound".
void record(std::string_view kind, std::string_view name, const json& fields = json::object());

}  // namespace engine
