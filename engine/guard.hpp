// Every callback of the game runs inside `guarded`: an exception becomes the engine's error event, and the game goes on.
// The game's error reporter listens through `set_error_listener`.
#pragma once

#include <functional>
#include <string>

namespace engine {

struct error_report {
    std::string message;  // what went wrong, with file and place where they are known
    std::string trace;    // what the engine was doing, innermost first, a line each
};

void set_error_listener(std::function<void(const error_report&)> listener);
void report_error(std::string message);

// Runs `action`; answers false when it threw. `doing` names the callback in the trace.
bool guarded(const char* doing, const std::function<void()>& action);

}  // namespace engine
