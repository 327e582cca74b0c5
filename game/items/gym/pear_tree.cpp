#include "game/items/gym/gym.hpp"
#include "game/items/gym/tree.hpp"

void gym::add_pear_tree_functions(room_item& tree) { add_fruit_tree(tree); }
