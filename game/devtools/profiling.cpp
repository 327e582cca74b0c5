/*
 * Switches the engine's profiler on and off in debug runs on the simulator. At the stop it turns
 * the figures into a text table and writes that to the documents folder. What happened goes to the
 * debug log, also when profiling is refused.
 */
#include "game/devtools/profiling.hpp"

#include <cstdio>

#include "engine/device.hpp"
#include "engine/files.hpp"
#include "engine/profile.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace {

void log_profiling(std::string_view message) {
    if (tavrin_settings.debug) utils::print_debug("PROFILER", message);
}

std::string report() {
    std::string text = "   calls          ms   ms a call  longest ms  (each without what ran inside it)\n";
    for (const auto& [name, calls, ms, longest_ms] : engine::profile::figures()) {
        // The numbers normally take 8 + 12 + 12 + 12 characters and two spaces, 46 in all. The
        // name is appended outside the buffer, so a long one isn't cut.
        char line[64];
        std::snprintf(line, sizeof line, "%8d%12.2f%12.4f%12.2f  ", calls, ms, ms / calls, longest_ms);
        text += line + name + '\n';
    }
    return text;
}

}  // namespace

void profiling::start(bool on) {
    if (!tavrin_settings.debug || !engine::device::simulator())
        return log_profiling(on ? "START (PROFILING DISABLED)" : "STOP (PROFILING DISABLED)");
    if (on) {
        log_profiling("callbacks, start");
        return engine::profile::start();
    }
    engine::profile::stop();
    // With nothing measured, a report from an earlier run stays as it is.
    if (engine::profile::figures().empty()) return;
    const bool written = engine::files::write(engine::files::folder::documents, report_file, report());
    log_profiling(written ? "callbacks, stop" : "callbacks, stop; the report can't be written");
}

bool profiling::running() { return engine::profile::running; }
