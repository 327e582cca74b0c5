/*
 * Shows a loaded panel or else preloads one, whose success leads back to the same show unless the
 * panel was hidden meanwhile.
 */
#include "game/lib_ads/panels.hpp"

#include <utility>

#include "game/lib_ads/ads_provider.hpp"

void panels::show_panel() {
    keep_hidden_ = false;
    show();
}

void panels::hide_panel() {
    keep_hidden_ = true;
    hide();
}

void panels::show() {
    // Tested in this order, so that a hidden panel doesn't use up the one skipped show.
    if (keep_hidden_ || std::exchange(disabled_on_next_show, false) || !can_serve()) return;
    if (const ad_hook* const hook = loaded()) network_of(*hook)->show(*hook);
    else preload();
}

void panels::on_event(const std::string& action, const engine::event& event) {
    if (action == "preload") answered(event);
}
