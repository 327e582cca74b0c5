/*
 * Collects errors with a trace of what was going on, prints them and passes them to one listener.
 * Each `activity` links itself to the one around it, and `report_error` walks that chain from
 * `innermost` outwards.
 */
#include "engine/guard.hpp"

#include <cstdio>
#include <exception>

#include "engine/names.hpp"
#include "engine/profile.hpp"

namespace engine {

namespace {
const activity* innermost = nullptr;
std::string latest;
bool reporting = false;  // an error of the listener itself isn't told to it

std::function<bool(const error_report&)>& listener() {
    static std::function<bool(const error_report&)> function;
    return function;
}

void print(const error_report& report) {
    std::fprintf(stderr, "error: %s\n%s", report.message.c_str(), report.trace.c_str());
}
}  // namespace

activity::activity(const char* name) : name_(name), outer_(std::exchange(innermost, this)) {
    if (profile::running) profile::enter(name);
}
activity::~activity() {
    if (profile::running) profile::leave();
    // Right only when activities end in the reverse order of their beginning, as local variables
    // do.
    innermost = outer_;
}

void set_error_listener(std::function<bool(const error_report&)> function) { listener() = std::move(function); }

void report_error(std::string message) {
    error_report report{message, {}};
    for (auto* doing = innermost; doing; doing = doing->outer_) report.trace.append(doing->name_).append("\n");
    // Compared with the last message only: A, A, B, A prints the first, third and fourth at once.
    const bool is_new = message != std::exchange(latest, message);
    if (is_new) print(report);
    if (!listener() || reporting) return;
    reporting = true;
    try {
        if (!listener()(report) && !is_new) print(report);
    } catch (...) {
    }
    reporting = false;
}

const std::string& last_error() { return latest; }

void report_exception() {
    try {
        // Throws the current exception again to learn its type; outside a `catch` this would end
        // the program.
        throw;
    } catch (const std::exception& error) {
        report_error(type_name(typeid(error)) + ": " + error.what());
    } catch (...) {
        report_error("unknown exception");
    }
}

}  // namespace engine
