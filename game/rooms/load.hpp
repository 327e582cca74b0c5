// Makes the rooms known to the game: their scenes, the behaviours of the engine itself, the services for earlier
// folders.
#pragma once

namespace rooms {
void load();
}
