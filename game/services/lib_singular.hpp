// Tells the attribution service of the install's first start and of the advertisements it has shown, and always asks it to
// limit the sharing of data. What was told is kept in "singular.json", so that nothing is told twice.
#pragma once

#include <string>

#include "engine/events.hpp"

namespace lib_singular {
void init();
bool log_event(const std::string& name, const engine::json& data = {});                // false: there is no plug-in
bool log_impression(const std::string& provider, const engine::json& data);            // what an advertisement has earned
}  // namespace lib_singular
