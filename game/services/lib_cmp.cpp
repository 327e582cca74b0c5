/*
 * Asks a consent plug-in about the user and offers a button that opens its settings again. init
 * checks the game's settings and starts the plug-in, whose answer reaches on_started; only if the
 * plug-in says that the law applies are the button made and the consent shown there. The queries
 * go through ask, which has a default for a missing plug-in, and can_display_ads combines them.
 */
#include "game/services/lib_cmp.hpp"

#include "engine/device.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/plugins.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/popups/image_button.hpp"

namespace {

using engine::json;
using engine::touch_phase;

// One at a time: make_settings_button destroys the last one before it makes another.
engine::ref<image_button> gdpr_settings_button;

template <class... Values>
void log(const Values&... values) {
    utils::print_debug("LIB_CMP", values...);
}

plugins::plugin* service() {
    auto* const plugin = tavrin_settings.show_cmp ? plugins::find_service("plugin.tavrin.sfbx") : nullptr;
    if (!plugin) log("WARNING: CMP plugin not available");
    return plugin;
}

// `otherwise` is the answer without a plug-in and also when it lacks the operation. The yes-or-no
// queries compare the result with true, so an answer of another type counts as no.
json ask(std::string_view operation, json otherwise) {
    auto* const plugin = service();
    return plugin && plugin->has(operation) ? plugin->call(operation) : otherwise;
}

void make_settings_button(const lib_cmp::button_def& def) {
    lib_cmp::destroy();
    const auto icon = [&](float scale) {
        return std::vector{image_def{.image = def.icon, .width = def.width * scale, .height = def.height * scale}};
    };
    // With the default sizes and offsets the middle lies 20 + 10 = 30 points from the left edge
    // and 19 + 10 = 29 above the lower one.
    const auto screen = engine::screen::play_area();
    auto& made = lib_popups::new_button(def.group ? *def.group : engine::stage(),
                                        {.default_icon = icon(1),
                                         .over_icon = icon(0.9f),
                                         .x = def.x.value_or(screen.x_min + def.width / 2 + def.offset_x),
                                         .y = def.y.value_or(screen.y_max - def.height / 2 - def.offset_y),
                                         .name = "gdpr_settings_button"});
    // The definition is copied because the caller's may be gone when the button is touched.
    made.params.onEvent = [&made, def](const engine::touch_event& e) {
        if (e.phase == touch_phase::began) {
            // Tested before the sound and on_began, so a refused press sets off neither.
            if (def.check_enabled && !def.check_enabled()) {
                log("WARNING: button disabled");
                made.set_state(false);
                return give_up(e);
            }
            sounds::buttonSound();
            if (def.on_began) def.on_began(e);
        } else if (e.phase > touch_phase::moved) {
            // on_ended hears of each phase beyond `moved`, but the settings open only for `ended`.
            if (e.phase == touch_phase::ended) lib_cmp::show_gdpr_settings();
            if (def.on_ended) def.on_ended(e);
        }
    };
    gdpr_settings_button = made;
}

void on_started(const lib_cmp::init_params& params, json event) {
    // After a failed start there is neither button nor question, yet the callback below still gets
    // the event, without "is_gdpr".
    if (event.is_object() && event.value("result", "") == "success") {
        const bool is_gdpr = lib_cmp::is_subject_to_gdpr();
        event["is_gdpr"] = is_gdpr;
        if (is_gdpr && params.settings_button) make_settings_button(params.button_def);
        if (is_gdpr && params.display_consent) ask("display_consent", {});
    }
    if (params.callback) params.callback(event);
}

}  // namespace

void lib_cmp::init(const init_params& params) {
    // The callback runs only from on_started, so none of the early ways out of init calls it.
    if (!tavrin_settings.show_cmp) return log("CMP disabled");
    if (!tavrin_settings.showAds && !tavrin_settings.force_show_rewarded) return log("Ads disabled");
    if (tavrin_settings.cmp_sfbx_appkey.empty()) return log("ERROR: cmp_sfbx_appkey is not set");
    auto* const plugin = service();
    // In the simulator the button comes even without a plug-in and without asking whether the law
    // applies; a tap then opens no settings.
    if (!plugin && engine::device::simulator() && params.settings_button) make_settings_button(params.button_def);
    if (!plugin) return;
    plugin->call("set_debug_mode", json::array({tavrin_settings.debug}));
    plugin->call("init", {{"app_key", tavrin_settings.cmp_sfbx_appkey}, {"fullscreen", params.fullscreen}},
                 [params](const json& event) { on_started(params, event); });
}

void lib_cmp::destroy() {
    if (gdpr_settings_button) gdpr_settings_button->destroy();
}

bool lib_cmp::is_subject_to_gdpr() { return ask("is_subject_to_gdpr", false) == true; }
bool lib_cmp::is_consent_given() { return ask("consent_given", false) == true; }
bool lib_cmp::is_consent_accepted() { return ask("all_consents_accepted", false) == true; }
json lib_cmp::get_all_consentables() { return ask("get_all_consentables", json::array()); }
json lib_cmp::get_all_extra_vendors() { return ask("get_all_extra_vendors", json::array()); }

// Who must be asked has to have said yes or no; what the answer was, the networks hear themselves.
bool lib_cmp::can_display_ads() {
    // Ads wait in one case only: the setting demands it, the plug-in is there, the law applies and
    // no consent is given. The tests stop at the first that lets ads start.
    const bool can = !tavrin_settings.lib_ads_wait_consent || !service() || !is_subject_to_gdpr() || is_consent_given();
    log("can_display_ads:", can);
    return can;
}

void lib_cmp::show_gdpr_settings() {
    if (auto* const plugin = service()) plugin->call("display_consent", {{"force", true}});
}
