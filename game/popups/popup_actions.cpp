/*
 * Carries out a press by looking up its name in a table of functions. Those that leave the popup
 * close it through lib_popups and run the callback that the press carries; the switches write the
 * new state to the session, save it and tell the services concerned. Switches and language changes
 * leave the popup open. The functions get all they need from the press, so they don't depend on
 * which popup it came from.
 */
#include "game/popups/popup_actions.hpp"

#include <algorithm>

#include "engine/scenes.hpp"
#include "game/frame/alerts.hpp"
#include "game/frame/services/consent.hpp"
#include "game/frame/services/notifications.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/popups/parental_gate.hpp"
#include "game/ui/bounced_press.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_ui.hpp"

namespace {

void answer(const button_press& press) {
    if (press.callback) press.callback();
}

void close_and_answer(const button_press& press) {
    // Closes first: the callback may open another popup, and closing afterwards would take that
    // one away.
    lib_popups::close_at_once();
    answer(press);
}

void watch_video(const button_press& press) {
    if (!press.dont_close) return close_and_answer(press);
    // The popup stays, so its button turns grey at once; the next preload event asks again whether
    // a video is ready.
    if (auto* open = lib_popups::open_popup()) open->check_video_button(false);
    answer(press);
}

void go_home(const button_press& press) {
    lib_popups::close_at_once();
    lib_ui::gotoScene_with_loading(press.scene, lib_ui::effect_next, 250, press.show_interstitial);
}

void restart(const button_press&) {
    lib_popups::close_at_once();
    engine::scenes::go_to("scene_restart");
}

// The shop tells nobody that it has closed: its scene does.
void open_shop(const button_press& press) {
    constexpr auto shop = "scene_shop";
    // With no shop to go to, the popup stays open and shop_closed is not called.
    if (tavrin_settings.shop_disabled || !engine::scenes::defined(shop)) {
        lib_interface::disable_touch(false);  // the coin counter blocks it until the shop is there
        return utils::print_debug("LIB POPUPS", "shop disabled");
    }
    lib_popups::close_at_once();
    forget_presses();
    engine::scenes::show_overlay(shop, {.effect = "fromTop"});
    if (!press.shop_closed) return;
    // The listener belongs to the host, because the popup has been closed by now.
    auto& host = *lib_popups::popups_interface;
    engine::events::listen(host, "scene", [&host, then = press.shop_closed](const engine::event& e) {
        // Other scenes send the same event, and the shop sends it for its other phases too; only
        // the end of the shop counts.
        if (e.fields.value("scene", "") != shop || e.fields.value("phase", "") != "destroy") return;
        // Forgotten before the callback runs: that may open the shop again, and forgetting
        // afterwards would drop the new listener.
        engine::events::forget(host, "scene");
        then();
    });
}

void confirm_rating(const button_press& press) {
    // The popup goes as soon as the gate has been asked, without waiting for the answer. Where no
    // check is wanted, the callback has already run by then.
    parental_gate::show_dialog({.success_callback = press.callback});
    lib_popups::close_at_once();
}

void decline_rating(const button_press& press) {
    answer(press);
    lib_popups::close_at_once();
}

void change_language(const button_press& press) {
    utils::set_language(press.language_index);
    answer(press);
}

void switch_christmas(const button_press& press) {
    // The player's choice is kept as a refusal, hence the negation. It is saved even if there are
    // no item packs to switch; the pack itself is on only when the session allows it as well.
    session.christmas_disabled_by_user = !press.state;
    utils::saveSession();
    if (!tavrin_settings.item_packs.empty())
        tavrin_settings.item_packs["christmas"] = session.christmas_enabled && press.state;
}

void switch_notifications(const button_press& press) {
    // Without push notifications in the build, not even the choice is saved.
    if (!tavrin_settings.push_notifications) return;
    session.notifications = press.state;
    utils::saveSession();
    // Switching off cancels what is planned. Switching on registers at once if the service is
    // running, and otherwise starts it first.
    auto& notifications = services::lib_notification;
    if (!press.state) notifications.cancel_notifications();
    else if (notifications.initialized()) notifications.register_notifications();
    else notifications.init(true);
}

void switch_videos(const button_press& press) {
    session.video_ads = press.state;
    utils::saveSession();
    engine::events::dispatch({"settings_event", {{"action", "video_ads_state_change"}}});
    // Nothing was loaded here: the event makes an open popup check its video button again, now
    // under the new setting.
    engine::events::dispatch({"rewarded_video_event", {{"action", "preload"}, {"success", false}}});
    utils::logEvent("rewarded_video_settings", {{"videos_enabled", press.state ? "enabled" : "disabled"}});
}

void show_privacy_policy(const button_press&) {
    // Three steps, each begun only by the one before: the gate, the question, the page. Cancelling
    // any of them opens nothing.
    parental_gate::show_dialog({.success_callback = [] {
        alerts::ask("privacy", {"yes", "no"}, [](int button) {
            if (button == 1) alerts::open_page(tavrin_settings.privacy_policy_url);
        });
    }});
}

using action = std::pair<std::string_view, void (*)(const button_press&)>;
// The names have to match those in the table of buttons, as a press takes its name from there. A
// new button needs a row here, or its press ends as unknown.
constexpr action actions[] = {
    {"button_close_popup", close_and_answer},
    {"button_album_popup", close_and_answer},
    {"button_minigame_popup", close_and_answer},
    {"button_buy", close_and_answer},
    {"button_watch_video", watch_video},
    {"button_home", go_home},
    {"button_restart", restart},
    {"button_shop", open_shop},
    {"button_rate_confirm", confirm_rating},
    {"button_rate_cancel", decline_rating},
    {"button_change_language", change_language},
    {"button_settings", [](const button_press&) { lib_popups::show_popup("settings"); }},
    {"button_languages", [](const button_press&) { lib_popups::show_popup("languages"); }},
    {"button_music", [](const button_press& press) { sounds::toggle_music(press.state); }},
    {"button_sfx", [](const button_press& press) { sounds::toggle_sound(press.state); }},
    {"button_xmas_theme", switch_christmas},
    {"button_notifications", switch_notifications},
    {"button_video_ads", switch_videos},
    {"button_privacy_policy", show_privacy_policy},
    {"button_gdpr_settings", [](const button_press&) { services::lib_cmp.show_gdpr_settings(); }},
};

}  // namespace

void popup_actions::perform(const button_press& press) {
    utils::print_debug("LIB POPUPS", "handling button:", press.name);
    const auto* found = std::ranges::find(actions, press.name, &action::first);
    if (found != std::end(actions)) return found->second(press);
    utils::print_debug("LIB POPUPS", "unknown button:", press.name);
    // An unknown button closes the popup in debug mode; otherwise the popup stays open and only
    // the log tells.
    if (tavrin_settings.debug) lib_popups::close_at_once();
}
