// How much play a pet needs until it is grown up: visits of the nursery, sessions and time, counted in its record.
// The biology room and the pets' world are the nursery; going from one to the other is no new visit.
#pragma once

namespace play_time_log {
void load();                               // once; it watches scenes and the system from then on
}
