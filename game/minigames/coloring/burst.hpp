// What flies up where a region is filled: smoke of its colour, sparks of its glitter, or shapes of its pattern. They
// begin all over the region, and nowhere else.
#pragma once

#include "game/items/common/color_page.hpp"

namespace coloring {

enum class burst_kind { smoke, rubbed_out, glitter, light, pattern };

// `in` has the page's coordinates.
void burst(burst_kind kind, const colored_region& state, const color_page::grid& from, engine::group& in);

}  // namespace coloring
