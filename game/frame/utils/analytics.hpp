// All analytics of the game. An event goes to the service that runs and, in any case, out as the global event
// "analytics_event" {log_name, log_params}.
#pragma once

#include <string_view>

#include "engine/events.hpp"

namespace utils {

void init_firebase_analytics();

// `params`: named values, each a text, number, boolean or {value, kind}; or a category text, with its label.
// Without a name or parameters nothing is sent and the answer is false.
bool logEvent(std::string_view name, const engine::json& params, std::string_view label = {});
bool logScreen(std::string_view screen_name);

}  // namespace utils
