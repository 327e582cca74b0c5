// Asks the player now and then to rate the game; the file "options.data" remembers the answers.
#pragma once

namespace utils {

inline bool showRateDialog = false;  // set by the scene switch: never at a run's first chance

bool rateDialog(bool force = false);  // true: the question was opened

}  // namespace utils
