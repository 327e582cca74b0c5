#include "game/ui/bounced_press.hpp"

#include "engine/timers.hpp"
#include "engine/touch.hpp"
#include "game/frame/application.hpp"

namespace {
int covers = 0;                          // that have come over the screen
}

// The back key waits, too, for what the press leads to.
void after_bounce(engine::mortal& button, double ms, std::function<void(bool counts)> end) {
    if (is_press_waiting(button)) return;
    application::block_interface(button, true);
    engine::start_timer(button, ms, [&button, end = std::move(end), before = covers] {
        application::block_interface(button, false);
        if (end) end(covers == before);
    });
}

bool is_press_waiting(const engine::mortal& button) { return application::is_blocked_by(button); }
void forget_presses() { ++covers; }

bool has_turned_away(const engine::display_object& from) {
    const auto* held = engine::touch::focus();
    return application::interface_blocked() || (held && !held->is_inside(from));
}
