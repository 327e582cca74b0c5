// The stage as records: every object by the names under which the game knows it, with its place and look.
#pragma once

#include <string_view>

#include "engine/events.hpp"

namespace object_records {

// Every object whose `name`, `idx` or `id`, or whose key in its owner's collections, is `name`.
engine::json find(std::string_view name);

engine::json tree(int depth);

}  // namespace object_records
