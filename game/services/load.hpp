// The game's ties to the world outside. Everything here works without a network and without a phone's plug-ins, quietly.
#pragma once

namespace online {
void load();
}
