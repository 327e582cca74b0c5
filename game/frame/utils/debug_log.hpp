// The debug log and the error report. The last lines of the log, the latest scenes and touches, and a breadcrumb
// travel with every error that escapes, which the engine has told the terminal; release builds play on.
#pragma once

#include <deque>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>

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

void log_line(std::string_view tag, std::string_view message);

// One line: the tag, the time since launch and the values. `tag` is the module's name in capitals.
template <class... Values>
void print_debug(std::string_view tag, const Values&... values) {
    std::string message;
    ((message += ' ', message += as_text(values)), ...);
    log_line(tag, message);
}

// Debug builds only: a value in the terminal, one line for each entry.
void print_r(const engine::json& value, std::string_view prefix = {}, int max_depth = std::numeric_limits<int>::max());

std::string get_timestamp(double ms);  // "1:02:03.456", without hours "02:03.456"
std::string get_timestamp();           // since launch

const std::deque<std::string>& print_stack();  // the last lines, oldest first

// Names a step that may fail, before it; cleared after it. The next error report carries it.
inline std::string error_description;

// Reports an error, or an anomaly that is none. True: swallowed; false: the engine's own handling is to follow.
bool unhandledErrorListener(const engine::error_report& event);
void handleErrors(bool off = false);

}  // namespace utils
