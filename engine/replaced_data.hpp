// For who looks through the data files before the game reads them, and puts something better in the place of what they say.
#pragma once

#include <string_view>

#include "engine/events.hpp"

namespace engine::files {

json peek_data(std::string_view name);                  // as `data` answers it, but nothing more is kept
void replace_data(std::string_view name, json better);  // for all who ask `data` from then on

}  // namespace engine::files
