#include "game/lib_ads/banners.hpp"

#include "engine/clock.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/lib_ads/ads_provider.hpp"

void banners::preload() {
    if (keep_hidden_) return;
    const double age_of_install = double(engine::clock::calendar() - session.first_run.value_or(0));
    if (!first_open_checked_ && age_of_install < tavrin_settings.fo_delay_banner.value_or(0)) return;
    first_open_checked_ = true;
    if (const ad_hook* const hook = can_serve() ? loaded() : nullptr) ask(*hook);
    else served_ads::preload();
}

void banners::keep_hidden(bool hidden) {
    keep_hidden_ = hidden;
    hidden ? hide() : preload();
}

void banners::on_event(const std::string& action, const engine::event& event) {
    if (action == "show") answered(event);
}
