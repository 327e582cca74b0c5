// Makes the interface known to the earlier folders of the game. Called once, before the start-up sequence.
#pragma once

namespace ui {
void load();
}
