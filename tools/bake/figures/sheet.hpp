// Many small pictures on one large one. Each one's border is spread outwards, so that nothing of its neighbours shows
// when the sheet is scaled.
#pragma once

#include <string>
#include <vector>

#include "tools/bake/drawings/bitmap.hpp"

namespace bake {

struct piece_of_sheet {
    std::string name;
    bitmap pixels;
    int x = 0, y = 0;
};

// Gives every piece its place. Throws when they don't fit.
bitmap lay_on_sheet(std::vector<piece_of_sheet>& pieces);

}  // namespace bake
