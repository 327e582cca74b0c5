// Puts something better in the place of what a data file says, for all who ask `engine::files::data` from then on.
#pragma once

#include <string_view>

#include "engine/events.hpp"

namespace engine::files {

void replace_data(std::string_view name, json better);

}  // namespace engine::files
