/*
 * Holds back what a press does until its timer ends, then tells whether the screen was covered
 * meanwhile. The list of waiting buttons keeps out a second press, and a counter that only goes up
 * stands for the coverings: after_bounce() remembers its value and compares it at the end.
 */
#include "game/ui/bounced_press.hpp"

#include <algorithm>

#include "engine/timers.hpp"
#include "engine/touch.hpp"
#include "game/frame/application.hpp"

namespace {

int covers = 0;                          // that have come over the screen

// Never destroyed, so the list stays usable while the program shuts down.
std::vector<engine::ref<engine::display_object>>& waiting() {
    static auto& buttons = *new std::vector<engine::ref<engine::display_object>>;
    return buttons;
}

void wait(engine::display_object& button, bool flag) {
    // Buttons that no longer exist leave the list here too, and none is listed twice.
    std::erase_if(waiting(), [&](const auto& other) { return !other || other == &button; });
    if (flag) waiting().emplace_back(button);
    application::block_interface(button, flag);  // the back key waits, too, for what the press leads to
}

}  // namespace

void after_bounce(engine::display_object& button, double ms, std::function<void(bool counts)> end) {
    if (is_press_waiting(button)) return;
    wait(button, true);
    engine::start_timer(button, ms, [&button, end = std::move(end), before = covers] {
        // The wait ends first, so end() may already start another press of the same button.
        wait(button, false);
        if (end) end(covers == before);
    });
}

bool is_press_waiting(const engine::display_object& button) {
    return std::ranges::any_of(waiting(), [&](const auto& other) { return other == &button; });
}

void forget_presses() {
    ++covers;
    engine::touch::outdate();
}

int times_covered() { return covers; }

bool has_turned_away(const engine::display_object& from) {
    const auto is_outside = [&](const engine::display_object* other) { return other && !other->is_inside(from); };
    return is_outside(engine::touch::focus()) ||
           std::ranges::any_of(waiting(), [&](const auto& button) { return is_outside(button.get()); });
}
