/*
 * Passes each command to the native library as the first argument of one named function, and
 * answers with empty JSON where that function is missing.
 */
#include "game/frame/bridge_function.hpp"

using engine::json;

namespace {
plugins::plugin* bridge() { return plugins::find("tavrinLib"); }
}  // namespace

bool bridge_function::is_there() const { return bridge() && bridge()->has(name_); }

json bridge_function::call(std::string_view command, const json& arguments, plugins::listener told) {
    if (!is_there()) return {};
    json values = json::array({command});
    values.insert(values.end(), arguments.begin(), arguments.end());
    return bridge()->call(name_, values, std::move(told));
}
