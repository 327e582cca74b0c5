// Every callback of the game runs inside `guarded`: an exception becomes an error report, and the game goes on.
// The game's error reporter listens through `set_error_listener`.
#pragma once

#include <functional>
#include <string>
#include <utility>

namespace engine {

struct error_report {
    std::string message;  // what went wrong, with file and place where they are known
    std::string trace;    // what the engine was doing, innermost first, a line each
};

// True: the listener deals with it. The terminal hears of an error that repeats itself only when he doesn't.
void set_error_listener(std::function<bool(const error_report&)> listener);
void report_error(std::string message);
const std::string& last_error();  // the latest message; "" before the first

// Names what the engine does while it lasts, for the trace. The name must be a literal.
class activity {
public:
    explicit activity(const char* name);
    ~activity();
    activity(const activity&) = delete;
    activity& operator=(const activity&) = delete;

private:
    friend void report_error(std::string);
    const char* name_;
    const activity* outer_;
};

void report_exception();  // the one being handled

// Runs `action`; answers false when it threw. `doing` names the callback in the trace.
template <class F>
bool guarded(const char* doing, F&& action) {
    activity running(doing);
    try {
        std::forward<F>(action)();
        return true;
    } catch (...) {
        report_exception();
        return false;
    }
}

}  // namespace engine
