// What the player collects: the sticker album and its fish. Makes their scenes, and
// the hall's tank, known to the game.
#pragma once

namespace collections {
void load();
}
