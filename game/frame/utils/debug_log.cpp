/*
 * Collects log lines in memory and turns an error into one text report. log_line fills the shared
 * `stack`; the scene and touch histories come from elsewhere, newest first. For each error
 * unhandledErrorListener lets full_report join these with the breadcrumb and hands the text to
 * logEvent; debug builds then show the error on the console as well. handleErrors connects the
 * listener to the engine or takes it off.
 */
#include "game/frame/utils/debug_log.hpp"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <iostream>

#include "engine/clock.hpp"
#include "game/frame/console.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/frame/utils/histories.hpp"

namespace utils {
namespace {

std::deque<std::string> stack;
int errors_left = 9;  // debug builds swallow ten

constexpr std::size_t lines_in_report = 19;

std::string padded(std::string text, std::size_t width) {
    // Taking the larger of both widths means that a text longer than its column is kept whole, not
    // cut.
    text.resize(std::max(width, text.size()), ' ');
    return text;
}

std::size_t longest(const auto& records, auto text_of) {
    std::size_t width = 0;
    for (const auto& record : records) width = std::max(width, text_of(record).size());
    return width;
}

// The scenes from the oldest to the newest and the time of the error, in columns.
std::string scene_report() {
    const auto scene_width = longest(scene_stack(), [](const auto& r) { return r.scene; }) + 2;
    const auto phase_width = longest(scene_stack(), [](const auto& r) { return r.phase; }) + 2;
    const auto time_width = longest(scene_stack(), [](const auto& r) { return get_timestamp(r.time); });

    std::string report = "\n";
    // The history has its newest record in front, so it is walked backwards to print the oldest
    // first. Times are filled up on the left, which lines up "1:02:03.456" and "02:03.456" at
    // their ends.
    for (auto record = scene_stack().rbegin(); record != scene_stack().rend(); ++record) {
        const auto time = get_timestamp(record->time);
        report += padded(record->scene, scene_width) + padded(record->phase, phase_width) +
                  std::string(time_width - time.size(), ' ') + time + '\n';
    }
    // The label takes the width of the first two columns together, so the time of the error starts
    // where the column of times does.
    return report + '\n' + padded("Time of error: ", scene_width + phase_width) + get_timestamp();
}

std::string full_report(const engine::error_report& event) {
    std::string report = scene_report();
    // Exchanging empties the breadcrumb while reading it; otherwise the next error, from quite
    // another step, would carry it too.
    if (!error_description.empty()) report += '\n' + std::exchange(error_description, {}) + '\n';
    report += "\n\nError: " + event.message + "\n" + event.trace;
    if (!target_stack().empty()) report += '\n';
    for (auto line = target_stack().rbegin(); line != target_stack().rend(); ++line) report += '\n' + *line;
    if (!stack.empty()) report += '\n';
    // Starts at the last 19 lines: with 25 lines at 25 - 19 = 6, with 5 lines at 5 - 5 = 0. The
    // inner minimum keeps the unsigned difference from wrapping round when the log is short.
    for (auto i = stack.size() - std::min(stack.size(), lines_in_report); i < stack.size(); ++i) report += '\n' + stack[i];
    return report + '\n';
}

void show_on_console(const engine::error_report& event) {
    constexpr engine::colour red{1, 0, 0};
    const auto title = "-- RUNTIME ERROR ( " + std::to_string(errors_left) + " ) ";
    console::print(title + std::string(43, '-'), red);
    console::print(event.message, red);
    console::print(event.trace, red);
    console::print(std::string(63, '-'), red);
    // full_report has run by now, so these lines turn up among the log lines of a later report and
    // not in that of the same error.
    for (const auto& line : {title + "--", event.message, event.trace}) stack.push_back(line);
}

}  // namespace

std::string get_timestamp() { return get_timestamp(engine::clock::game_ms()); }

std::string get_timestamp(double ms) {
    const auto total = static_cast<long long>(ms);
    // 3,723,456 ms are 1 hour, 62 % 60 = 2 minutes, 3723 % 60 = 3 seconds and 456 ms:
    // "1:02:03.456".
    const auto hours = total / 3'600'000, minutes = total / 60'000 % 60, seconds = total / 1000 % 60;
    char text[48];
    std::snprintf(text, sizeof text, "%lld:%02lld:%02lld.%03lld", hours, minutes, seconds, total % 1000);
    // Below one hour the text begins with "0:", and the two skipped characters are just these.
    return hours > 0 ? text : text + 2;
}

const std::deque<std::string>& print_stack() { return stack; }

void log_line(std::string_view tag, std::string_view message, const std::string& time) {
    auto line = std::string(tag) + " (" + time + "): " + std::string(message);
    // std::endl flushes, so the line is out even if the game dies right after it. The line is
    // printed before it is moved into the stack.
    if (tavrin_settings.print_debug) std::clog << line << std::endl;
    stack.push_back(std::move(line));
    // A new line pushes out the oldest one when there are too many. The smaller limit, 20, still
    // covers the 19 lines that a report quotes.
    if (stack.size() > (tavrin_settings.print_debug ? 2000u : 20u)) stack.pop_front();
}

void print_r(const engine::json& value, std::string_view prefix, int max_depth) {
    if (!tavrin_settings.debug) return;
    const std::string indent = prefix.empty() ? "" : std::string(prefix) + "    ";
    if (!value.is_structured()) return void(std::clog << indent << as_text(value) << std::endl);
    for (const auto& [key, entry] : value.items()) {
        std::clog << indent << '[' << key << "] => ";
        // At a depth of 1 a nested object or array is shown by its type name alone; each level
        // further down has one less to spend.
        if (!entry.is_structured() || max_depth <= 1) {
            std::clog << (entry.is_structured() ? entry.type_name() : as_text(entry)) << std::endl;
            continue;
        }
        std::clog << entry.type_name() << '{' << std::endl;
        // An empty prefix marks the outermost call, which isn't indented. Passing the empty indent
        // on would print the nested entries at the margin too, so four spaces go instead.
        print_r(entry, indent.empty() ? "    " : indent, max_depth - 1);
        std::clog << indent << '}' << std::endl;
    }
}

bool unhandledErrorListener(const engine::error_report& event) {
    // The report is made before the console is touched and in release builds as well; it also uses
    // up the breadcrumb.
    logEvent("errors", full_report(event));
    if (!tavrin_settings.debug) return true;
    show_on_console(event);
    // The counter goes from 9 down to 0 for the ten swallowed errors and then stays at -1, from
    // where each further error is left to the engine.
    if (errors_left < 0) return false;
    --errors_left;
    return true;
}

void handleErrors(bool off) {
    if (off) {
        console::stop();
        engine::set_error_listener({});
        return;
    }
    // The console is started before the listener is set, because the listener prints to it in
    // debug builds.
    console::start({.font_size = 6});
    engine::set_error_listener(unhandledErrorListener);
}

}  // namespace utils
