// The debug log and the error report. The last lines of the log, the latest scenes and touches, and a breadcrumb
// travel with every error that escapes, which the engine has told the terminal; release builds play on.
#pragma once

#include <deque>
#include <exception>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/events.hpp"
#include "engine/guard.hpp"

namespace utils {

template <class T>
std::string as_text(const T& value) {
    if constexpr (std::is_convertible_v<T, std::string_view>)
        return std::string(std::string_view(value));
    else if constexpr (std::is_same_v<T, engine::json>)
        return value.is_string() ? value.template get<std::string>() : value.dump();
    else
        return engine::json(value).dump();
}

std::string get_timestamp(double ms);  // "1:02:03.456", without hours "02:03.456"
std::string get_timestamp();           // since launch
void log_line(std::string_view tag, std::string_view message, const std::string& time = get_timestamp());

// One line: the tag, the time since launch and the values. `tag` is the module's name in capitals.
template <class... Values>
void print_debug(std::string_view tag, const Values&... values) {
    std::string message;
    ((message += ' ', message += as_text(values)), ...);
    log_line(tag, message);
}

// Debug builds only: a value in the terminal, one line for each entry.
void print_r(const engine::json& value, std::string_view prefix = {}, int max_depth = std::numeric_limits<int>::max());

const std::deque<std::string>& print_stack();  // the last lines, oldest first

// Names a step that may fail, while it lasts; of steps in each other the innermost. The next error report carries it.
inline std::string error_description;

class risky_step {
public:
    explicit risky_step(std::string name) : around_(std::exchange(error_description, std::move(name))) {}
    ~risky_step() {                        // after an error the report is still to come
        if (std::uncaught_exceptions() == escaping_) error_description = std::move(around_);
    }
    risky_step(const risky_step&) = delete;
    risky_step& operator=(const risky_step&) = delete;

private:
    std::string around_;
    const int escaping_ = std::uncaught_exceptions();
};

// Reports an error, or an anomaly that is none. True: swallowed; false: the engine's own handling is to follow.
bool unhandledErrorListener(const engine::error_report& event);
void handleErrors(bool off = false);

}  // namespace utils
