// Where the player was and what was touched, for the error report: the latest five scene calls and three focus changes.
#pragma once

#include <deque>
#include <string>

namespace utils {

struct scene_record {
    std::string scene, phase;  // phase: "goto", "load", "destroy", "will_show", "did_show"
    double time = 0;           // ms since launch
};

const std::deque<scene_record>& scene_stack();  // newest first
const std::deque<std::string>& target_stack();  // newest first

void record_histories();

}  // namespace utils
