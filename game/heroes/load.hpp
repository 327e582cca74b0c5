// Brings the heroes into the rooms: with it rooms have heroes, a roster and a shelf.
#pragma once

namespace heroes {
void load();
}
