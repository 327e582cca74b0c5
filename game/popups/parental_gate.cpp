/*
 * Runs the success callback on the spot when the setting asks for no check, and otherwise hands
 * the request to a dialog.
 */
#include "game/popups/parental_gate.hpp"

#include "engine/stage.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/popups/gate_dialog.hpp"

namespace {
engine::ref<gate_dialog> open;
}

bool parental_gate::is_open() { return static_cast<bool>(open); }

void parental_gate::show_dialog(params request) {
    // A second request is dropped whole: neither of its callbacks runs.
    if (open) return;
    if (tavrin_settings.parental_gate) open = engine::create<gate_dialog>(std::move(request));
    else if (request.success_callback) request.success_callback();
}
