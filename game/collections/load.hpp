// What the player collects, and the shops: the sticker album with its fish, potions, coins. Makes their scenes, and the
// hall's tank, known to the game.
#pragma once

namespace collections {
void load();
void load_aquarium();
}
