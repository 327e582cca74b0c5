// Timers of the game clock. One belongs to an object and dies with it; a cancelled one never fires.
// A delay of 0 ms means the next step.
#pragma once

#include <functional>
#include <memory>

#include "engine/life.hpp"

namespace engine {

class timer {
public:
    timer() = default;  // an empty handle: everything is a no-op

    void cancel();
    void pause();
    void resume();
    bool running() const;   // waiting to fire, not paused
    bool paused() const;
    bool expired() const;   // fired its last time, or cancelled, or empty
    double remaining() const;             // ms until it fires next
    void set_remaining(double ms);        // fires earlier or later than planned
    void set_interval(double ms);         // the delays after the next one; from its own callback: the very next

    struct record;

private:
    friend timer start_timer(mortal&, double, std::function<void()>, int);
    std::shared_ptr<record> record_;
};

// `iterations` 0 repeats without end.
timer start_timer(mortal& owner, double delay_ms, std::function<void()> action, int iterations = 1);

}  // namespace engine
