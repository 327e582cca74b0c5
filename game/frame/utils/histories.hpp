// Where the player was and what was touched, for the error report: the latest five scene calls and three focus changes.
#pragma once

#include <deque>
#include <string>
#include <string_view>

namespace utils {

struct scene_record {
    std::string scene, phase;
    double time = 0;  // ms since launch
};

inline std::deque<scene_record> scene_stack;   // newest first
inline std::deque<std::string> target_stack;   // newest first

}  // namespace utils
