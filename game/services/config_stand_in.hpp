// Answers in place of the maker's configuration server, for builds that name none: the seasons come by the calendar.
// "data/seasons.json" has the first and the last day of each, as month and day, under the name that the server uses.
#pragma once

#include "engine/requests.hpp"

namespace config_stand_in {
engine::answer today();
}
