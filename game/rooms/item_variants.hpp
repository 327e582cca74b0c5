// Which of its looks a decorated item has: the player's choice, stored under the item's name or under that of the item
// whose look it follows.
#pragma once

#include <string>
#include <string_view>

struct item_placement;

namespace item_variants {

struct choice {
    int current_id = 1;   // its place in the shop's list
    int definition = 1;   // the definition's variant
};
// `wanted` 0: what is stored, else the placement's own, else the first. `parent_id`: the kind that a nested item is
// part of.
choice choose(std::string_view room, const item_placement& placement, const std::string& parent_id, int wanted);

int stored(std::string_view room, const item_placement& placement);                       // or the placement's own
bool follows(std::string_view room, const std::string& item, const std::string& master);  // always shows its variant

}  // namespace item_variants
