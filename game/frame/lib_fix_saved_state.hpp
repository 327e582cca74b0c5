// Takes out of room files what later versions of the game have moved, replaced or dropped.
#pragma once

namespace lib_fix_saved_state {

void load();  // once, before the first room is built

}  // namespace lib_fix_saved_state
