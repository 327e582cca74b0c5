#include "game/items/gym/gym.hpp"
#include "game/items/gym/tree.hpp"

namespace gym {

void add_pear_tree_functions(room_item& tree) { add_fruit_tree(tree); }

}  // namespace gym
