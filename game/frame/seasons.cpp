/*
 * Carries the Christmas switch from the remote configuration into the session, and from there into
 * the settings' item packs. `load` first applies what the session remembers, then asks; a usable
 * answer updates the session, saves it and applies it again.
 */
#include "game/frame/seasons.hpp"

#include "engine/events.hpp"
#include "game/frame/services/remote_config.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace seasons {
namespace {

engine::mortal& module() {
    static engine::mortal only;
    return only;
}

// Only the first answer of a run counts.
void on_remote_config(const engine::event& event) {
    engine::events::forget(module(), "remote_config_event");
    const auto response = event.fields.value("response", engine::json());
    if (event.fields.value("status", "") != "refresh" || !response.is_object())
        return utils::print_debug("MAIN", "remote configuration:", event.fields);

    bool on = utils::as_text(response.value("xmas", engine::json())) == "1";
    if (tavrin_settings.debug_force_christmas) on = tavrin_settings.debug_force_christmas_enabled;
    // Once true, this stays true: after a season that ends with the answer "0",
    // `christmas_enabled` turns false, but the items stay enabled.
    session.christmas_items_enabled = session.christmas_items_enabled || session.christmas_enabled || on;
    session.christmas_enabled = on;
    utils::saveSession();
    apply();
}

}  // namespace

void load() {
    apply();
    // Listening comes before asking, so that even an immediate answer is heard.
    engine::events::listen(module(), "remote_config_event", on_remote_config);
    services::lib_remote_config.get_config();
}

void apply() {
    tavrin_settings.item_packs["christmas"] = session.christmas_enabled && !session.christmas_disabled_by_user;
    tavrin_settings.prev_active_packs["christmas"] = session.christmas_items_enabled;
}

}  // namespace seasons
