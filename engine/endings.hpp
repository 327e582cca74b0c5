// The ends that don't come through the window: the terminal is closed, the player logs off, the display goes away. The
// game is saved as by the window's cross.
#pragma once

namespace engine::endings {

void watch(void (*save)());  // called when the display is gone, since the process ends with it
bool asked();                // to close; all others leave the time for it

}  // namespace engine::endings
