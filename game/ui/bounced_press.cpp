#include "game/ui/bounced_press.hpp"

#include <algorithm>

#include "engine/tap_run.hpp"
#include "engine/timers.hpp"
#include "engine/touch.hpp"
#include "game/frame/application.hpp"
#include "game/ui/ui_effects.hpp"

namespace {

constexpr double seen = 800;             // ms after something has begun to come over the screen

int covers = 0;                          // that have come over the screen

std::vector<engine::ref<engine::display_object>>& waiting() {
    static auto& buttons = *new std::vector<engine::ref<engine::display_object>>;
    return buttons;
}

void wait(engine::display_object& button, bool flag) {
    std::erase_if(waiting(), [&](const auto& other) { return !other || other == &button; });
    if (flag) waiting().emplace_back(button);
    application::block_interface(button, flag);  // the back key waits, too, for what the press leads to
}

}  // namespace

bool was_there(const engine::touch_event& e) {
    return !e.target || (engine::touch::outdated_ms() >= seen && !engine::tap_run::began_before(*e.target));
}

bool is_meant(const engine::touch_event& e) {
    return !e.target || !engine::tap_run::began_before(*e.target) || engine::tap_run::was_tapped(*e.target);
}

void hop(engine::display_object& thing, float by) {
    ui_effects::bounce(thing, {.times = {80, 70, 60}, .scales = {1 - by, 1 + by, 1}, .name = "transition"});
}

void after_bounce(engine::display_object& button, double ms, std::function<void(bool counts)> end) {
    if (is_press_waiting(button)) return;
    wait(button, true);
    engine::start_timer(button, ms, [&button, end = std::move(end), before = covers] {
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
