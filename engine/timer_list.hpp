// All timers that wait to fire, for developers' displays: who leaves one running finds it here.
#pragma once

#include <vector>

namespace engine::timers {

struct figures {
    double interval, remaining;  // ms
    int iterations;              // left; 0: without end
};
std::vector<figures> running();  // in the order in which they were started

}  // namespace engine::timers
