// Measures what the game spends its time on, from a developer's start to the stop, and writes that into the documents folder.
// It works in debug runs on a desktop only.
#pragma once

namespace profiling {

inline constexpr auto report_file = "profile_callbacks.txt";

void start(bool on);                     // false: stops and writes the report; without a start before, nothing
bool running();

}  // namespace profiling
