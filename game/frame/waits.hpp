// Waits for a moment of the calendar, such as the album's free packet or the next ad. The player may set the clock back;
// then no wait gets longer than it was meant to be.
#pragma once

#include <cstdint>

#include "engine/clock.hpp"

namespace waits {

// Whether the moment is there that was at most so many seconds away. One further ahead was noted by another clock.
inline bool is_over(double moment, double longest) {
    const double left = moment - double(engine::clock::calendar());
    return left <= 0 || left > longest;
}

inline bool have_passed(double seconds, double since) { return is_over(since + seconds, seconds); }

}  // namespace waits
