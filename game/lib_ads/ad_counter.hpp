// Counts the ads that an install has shown. Some of the counts are milestones, of which others hear once.
#pragma once

#include <functional>
#include <string>

#include "engine/events.hpp"

namespace ad_counter {

// One more. `counter` is what files keep, {cnt: 5, ads_displayed_01: true …}; milestones up to `last` are told. One that
// nobody has taken comes again with the next ad.
engine::json count(engine::json counter, int last, const std::function<bool(const std::string& milestone)>& tell);

}  // namespace ad_counter
