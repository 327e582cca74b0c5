// The developers' tools offer their services to the folders before them.
#pragma once

namespace devtools {
void load();
}
