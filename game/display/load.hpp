// Makes game objects and their filter effects known to the game's frame. Called once, before the start-up sequence.
#pragma once

namespace display {
void load();
}
