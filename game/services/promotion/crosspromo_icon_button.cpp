/*
 * Shows one game of the list as an icon and moves on to the next by a timer that each change
 * starts again. The list's owner calls show_games, while three events change the icon, hide it or
 * follow the configuration. The place in the list lives outside the button, so a new button goes
 * on where the last one stopped.
 */
#include "game/services/promotion/crosspromo_icon_button.hpp"

#include "engine/display/saved_image.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/services/promotion/press.hpp"

crosspromo_icon_button::crosspromo_icon_button(const crosspromo_list& list, std::size_t& shown,
                                               std::function<void(const std::string&)> open)
    : list_(list), icon_id_(shown), open_(std::move(open)) {
    visible = false;
    engine::events::listen(*this, "remote_config_event", [this](const engine::event&) { follow_configuration(); });
    engine::events::listen(*this, "change_crosspromo_icon", [this](const engine::event&) { change_crosspromo_icon(); });
    engine::events::listen(*this, "show_crosspromo_icon", [this](const engine::event& event) {
        const bool on = event.fields.value("mode", false);
        if (auto* icon = item("icon")) icon->visible = on;
        if (visible && on && event.fields.value("bounce", false)) pop_in();
    });
}

bool crosspromo_icon_button::is_wanted() {
    const auto& build = tavrin_settings;
    // The force flag stands in for showAds alone; without show_crosspromo_icon there is no icon in
    // either case.
    return build.show_crosspromo_icon && (build.showAds || build.force_show_crosspromo_icon);
}

// While an icon is shown, a new list waits for its next change.
void crosspromo_icon_button::show_games(bool with_bounce) {
    if (!is_wanted()) return;
    // With an empty list this makes no icon, hence the second check below.
    if (!item("icon")) change_crosspromo_icon();
    if (visible || !item("icon")) return;
    if (with_bounce) pop_in();
    else visible = true;
}

void crosspromo_icon_button::follow_configuration() {
    if (is_wanted()) return show_games(true);
    if (visible) shrink_away();
}

void crosspromo_icon_button::change_crosspromo_icon() {
    const auto& games = list_.games();
    if (games.empty()) return;
    // Counts from 1 and wraps: of 3 games, 0 leads to 1 and 3 to 1. A 5 left from a longer list
    // gives 3, still in range.
    icon_id_ = icon_id_ % games.size() + 1;
    const auto& game = games[icon_id_ - 1];
    auto& icon = add_item<engine::saved_image>("icon", *this,
                                               downloaded_pictures::content_of(game.icon.address()), game.icon.width, game.icon.height);
    // The sku is copied, so a tap opens the game on this icon even if the list has been replaced
    // since.
    answer_presses(icon, {.enabled = enabled, .action = [this, sku = game.app_sku] {
        utils::logEvent("crosspromo_opened", {{"opened", true}});
        open_(sku);
    }, .bounced = this});
    if (games.size() > 1) change_in(game.display_time * 1000);
}

void crosspromo_icon_button::change_in(double ms) {
    // The lower bound keeps a display time of zero or less from changing the icon without a rest.
    create_timer("auto_icon_change", std::max(ms, 250.), [this] { change_crosspromo_icon(); });
}
