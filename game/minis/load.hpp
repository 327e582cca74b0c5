// The pets: their catalogue, the nursery's things in the biology room, and the scene of their own world.
#pragma once

namespace minis {
void load();
void load_nursery();
}
