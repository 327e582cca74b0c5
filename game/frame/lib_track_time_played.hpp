// Counts the days on which the game was played and notices a clock that was set back; the session keeps both.
#pragma once

namespace lib_track_time_played {

void load();  // the first check; others follow on every suspension and return

}  // namespace lib_track_time_played
