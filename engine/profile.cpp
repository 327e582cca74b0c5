/*
 * Shares out time among nested scopes. `enter` and `leave` first credit what has passed since the
 * last change to the innermost open scope, so an outer one doesn't count what ran inside it. The
 * stack and the figures are shared without a lock, so one thread only may use them.
 */
#include "engine/profile.hpp"

#include <algorithm>
#include <chrono>
#include <functional>
#include <map>

namespace engine::profile {

namespace {

std::map<std::string, figure, std::less<>> measured;

struct open_scope {
    // Stays valid while others are added, as a map doesn't move its entries.
    figure& of;
    double own_ms = 0;
};
std::vector<open_scope> open;
double (*now_ms)() = real_ms;
double last = 0;

// The time since the last change belongs to the innermost scope.
void count_time() {
    const double now = now_ms();
    // If A runs from 0 to 6 ms and B inside it from 2 to 5, each gets 3.
    if (!open.empty()) open.back().own_ms += now - last;
    last = now;
}

}  // namespace

double real_ms() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void start(double (*clock_ms)()) {
    now_ms = clock_ms;
    // Both go together: open scopes refer to entries of `measured`.
    measured.clear(), open.clear();
    running = true;
}

void stop() { running = false; }

void enter(const char* name) {
    count_time();
    auto found = measured.find(name);
    if (found == measured.end()) found = measured.emplace(name, figure{.name = name}).first;
    open.push_back({found->second});
}

void leave() {
    if (open.empty()) return;           // it was entered before the start
    count_time();
    auto& [of, own_ms] = open.back();
    ++of.calls;
    of.ms += own_ms;
    of.longest_ms = std::max(of.longest_ms, own_ms);
    open.pop_back();
}

std::vector<figure> figures() {
    std::vector<figure> all;
    for (const auto& [name, one] : measured)
        if (one.calls) all.push_back(one);
    std::ranges::sort(all, std::greater(), &figure::ms);
    return all;
}

}  // namespace engine::profile
