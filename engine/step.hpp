// What the loop does in a step, one function each, in this order; nobody else calls them.
// `end_all` is for the end of the game: owners that last for ever must not act in the next one.
#pragma once

#include <cstdint>
#include <optional>

namespace engine {

namespace clock {
// Live clocks follow the system's; the others advance by steps and by what is passed over.
void start(bool live, std::optional<std::int64_t> calendar = {});
void step();
void pass(double ms);       // the game is suspended: steady clock and calendar go on
double slept_ms();          // of the machine, since it was switched on
void hold_back(double ms);  // the live clocks tell what time it was so long ago
}  // namespace clock

namespace touch { void deliver(); }
namespace keys { void deliver(); }
namespace timers { void fire(), end_all(); }
namespace transitions { void advance(), end_all(); }
namespace events { void call_each_frame(); }
namespace requests { void deliver(double patience_ms), end_all(); }

}  // namespace engine
