// The stage as records: every object by the names under which the game knows it, with its place and look.
#pragma once

#include <string_view>

#include "engine/display/display_object.hpp"
#include "engine/events.hpp"

namespace object_records {

// Every object whose `name`, `idx` or `id`, or whose key in its owner's collections, is `name`.
engine::json find(std::string_view name);
engine::display_object* first(std::string_view name);  // of the same; null: there is none

engine::json tree(int depth);

}  // namespace object_records
