// Trees whose crowns sway under the finger, throw leaves and let go of what hangs in them. The yard never has more of a
// tree's fruit than the tree has places for.
#pragma once

class room_item;

namespace gym {

// Its table names the fruit and the places where they hang; each crown's touch area, the sound of that crown.
void add_fruit_tree(room_item& tree);

}  // namespace gym
