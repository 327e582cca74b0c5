// Where two subpaths of one path overlap and run in opposite directions, SVG leaves a hole: a shade that nobody sees to be
// missing until the room is lit. Who wants a hole says so by fill-rule="evenodd"; any other is a mistake.
#pragma once

#include <optional>
#include <pugixml.hpp>
#include <utility>

namespace bake {

// A place in such a hole, in points from the upper left; empty: there is none.
std::optional<std::pair<int, int>> find_hole(const pugi::xml_document& drawing, double width, double height);

}  // namespace bake
