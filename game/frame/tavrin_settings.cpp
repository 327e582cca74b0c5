#include "game/frame/tavrin_settings.hpp"

#include <stdexcept>

#include "engine/device.hpp"
#include "engine/files.hpp"
#include "engine/stage.hpp"
#include "game/frame/record.hpp"

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(notification_def, alert, category, disabled)

template <class Visit>
void build_settings::each_field(Visit visit) {
    RECORD_FIELDS(visit,
        targetPlatform, app_version, build_time, appName, orientation, design_game_width, design_game_height, sku,
        more_games_app_id, privacy_policy_url, ReviewURL, session_data_file, network_mode, developer_mail, hosts, debug,
        print_debug, debug_draw, debug_draw_shapes, qd_debug, qd_debug_simulator_only, debug_force_christmas,
        debug_force_christmas_enabled, ads_test_mode, debug_osd, force_simulated_ads, show_class_popups,
        allow_pitch, show_ad_loading_screen, lock_inactive_special_packs, leave_special_packs_unlocked,
        disable_crude_humor, change_scene_max_counter, item_packs, prev_active_packs,
        default_language, use_device_language, shop_disabled, ui_direction, showAds, ads_free, child_directed, dff,
        banners_disabled, rewarded_videos_disabled, force_show_rewarded, hide_crosspromo,
        lib_ads_logging_disabled, admob_mediation, ads_provider_mode,
        ads_offset, time_between_ads, kardonEnterprise, nativeutils_disabled, parental_gate, parental_gate_mode,
        hide_gdpr_notice,
        can_use_android_backup, game_services_enabled, push_notifications, push_notifications_delay,
        push_notifications_duplicates, push_notifications_smart, notifications_request_min_seconds_running,
        notifications_request_allow_while_init_blocked, google_firebase, firebase_remote_config, singular_enabled, singular_api_key, singular_secret, singular_forwarded_events, show_cmp,
        lib_ads_wait_consent, huawei_ads_test_ids, cmp_sfbx_appkey, ironsource_adquality_app_key,
        ironsource_mediation, ironsource_impressions_log_singular, ironsource_impressions_log_firebase,
        ironsource_adquality, notifications, rateDialog, more_tavrin_games, show_crosspromo_icon, rate_after_days,
        rate_after_first_run, exit_shop_interstitial_cnt, exit_shop_crosspromo_cnt, exit_shop_show_delay,
        exit_shop_max_per_hour, fo_delay_notification, fo_delay_banner, fo_delay_interstitial,
        exit_shop_interstitial_cnt_default_value, exit_shop_crosspromo_cnt_default_value,
        exit_shop_show_delay_default_value, exit_shop_max_per_hour_default_value, fo_delay_notification_default_value,
        fo_delay_banner_default_value, fo_delay_interstitial_default_value);
}

namespace {

using engine::json;

[[noreturn]] void refuse(build_settings& settings, const std::string& name, const std::string& value) {
    throw std::invalid_argument(record::has_field(settings, name) ? "the setting " + name + " can't be " + value
                                                                  : "no such setting: " + name);
}

void read_all(build_settings& settings, const json& from) {
    const auto left = record::take(settings, from);
    if (!left.empty()) refuse(settings, left.begin().key(), left.begin()->dump());
}

// A value is written as in the data file; a text may stand without its quotes. Of a table only the named entries change.
void apply(const std::map<std::string, std::string>& overrides, build_settings& settings) {
    for (const auto& [name, text] : overrides) {
        json value = json::parse(text, nullptr, false);
        if (json table = record::write(settings).value(name, json()); table.is_object() && value.is_object()) {
            table.update(value);
            value = std::move(table);
        }
        const bool taken = !value.is_discarded() && record::take(settings, {{name, value}}).empty();
        if (!taken && !record::take(settings, {{name, text}}).empty()) refuse(settings, name, text);
    }
}

// What follows from the store, the device and the debug switch.
void derive(build_settings& s) {
    s.print_debug = s.qd_debug = s.debug;
    s.force_simulated_ads = s.debug && engine::device::simulator() && s.showAds;
    s.ads_free = !s.showAds;
    if (s.ads_free && !s.force_show_rewarded) s.ads_provider_mode.clear();

    const auto inset = engine::screen::safe_area();
    s.show_ad_loading_screen = inset.left > 0 || inset.right > 0;

    if (s.targetPlatform == "itunes") {
        s.kardonEnterprise = !engine::device::simulator();
        if (s.debug) s.push_notifications_delay = 60;
        if (!s.notifications.empty()) s.notifications.pop_back();
    }
    if (s.targetPlatform == "huawei") s.huawei_ads_test_ids = s.debug;
}

}  // namespace

void load_settings(const settings_options& options) {
    const auto& data = engine::files::data("data/settings.json");
    const auto set = options.set.find("targetPlatform");
    const std::string& named = set == options.set.end() ? options.store : set->second;
    const json edition = named.empty() ? data.at("computer") : json{{"targetPlatform", named}};
    const std::string store = edition.at("targetPlatform");
    if (!data.contains(store) || store == "all" || store == "computer") throw std::invalid_argument("no such store: " + store);

    build_settings settings;
    for (const json& row : {data.at("all"), data.at(store), edition}) read_all(settings, row);
    settings.debug = options.debug;

    apply(options.set, settings);
    derive(settings);
    apply(options.set, settings);  // what was set by hand wins over what follows from other settings
    tavrin_settings = std::move(settings);
}
