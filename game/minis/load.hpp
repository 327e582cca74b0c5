// The pets: their catalogue, and the nursery's things in the biology room.
#pragma once

namespace minis {
void load();  // after the items
}
