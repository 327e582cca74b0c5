// Makes the small games known to the game: each is one scene, opened by a button of its room.
#pragma once

namespace minigames {
void load();
}
