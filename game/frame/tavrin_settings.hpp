// The build's switches and values, read everywhere as `tavrin_settings.debug`. What a store doesn't set is off.
// "data/settings.json" holds them for all stores, and the edition for a computer, which is one of theirs with some values of
// its own; "--set KEY=VALUE" replaces one for a run; nothing is ever written back.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/events.hpp"
#include "game/frame/record.hpp"

struct notification_def {
    std::string alert;  // the English text; the languages' group "notifications" translates it by number
    int badge = 1, category = 0;
    engine::json custom = {{"msg", "bar"}};
    bool disabled = false;
    RECORD_FIELDS(alert, badge, category, custom, disabled);
};

struct build_settings {
    // identity, layout and files
    std::string targetPlatform = "play";  // play, itunes, amazon, huawei or windows
    std::string app_version, build_time, appName, orientation = "landscape";
    std::string sku, more_games_app_id, privacy_policy_url, ReviewURL, session_data_file, network_mode, developer_mail;
    std::map<std::string, std::string> hosts;  // of the maker's services; an empty one means "no network"

    // debug switches; most follow `debug` unless they are set themselves
    bool debug = false, print_debug = false, debug_draw = false, debug_draw_shapes = false;
    bool qd_debug = false, qd_debug_simulator_only = false;
    bool debug_force_christmas = false, debug_force_christmas_enabled = false;
    bool ads_test_mode = false, debug_osd = false, force_simulated_ads = false, simulateAds = false;

    // content and interface
    bool show_class_popups = false, allow_pitch = false, show_ad_loading_screen = false;
    bool lock_inactive_special_packs = false, leave_special_packs_unlocked = false, disable_crude_humor = false;
    int change_scene_max_counter = 3;
    std::map<std::string, bool> item_packs, prev_active_packs;  // seasonal packs: "christmas", "update1" …
    int default_language = 1;
    bool use_device_language = false, shop_disabled = false;
    std::string ui_direction;

    // ads
    bool showAds = false, ads_free = false, child_directed = false, dff = false, banners_disabled = false;
    bool rewarded_videos_disabled = false, force_show_rewarded = false, hide_crosspromo = false;
    bool force_show_crosspromo_icon = false;  // also where no ads are shown
    bool lib_ads_logging_disabled = false, admob_mediation = false;
    std::string ads_provider_mode;
    float ads_offset = 0;
    std::optional<double> time_between_ads;  // seconds
    // … what is absent is as "data/ads" has it
    std::optional<double> preload_time_banner, preload_time_interstitial, preload_time_video, preload_time_panel;  // seconds
    std::optional<bool> banner_border, ironsource_demandOnly, ironsource_disable_dff, ironsource_rv_manual_mode;
    std::optional<bool> ironsource_level_play_listeners, ironsource_test_suite;
    std::optional<int> banner_sticker;
    std::optional<std::string> banner_size, inmobi_account_id, mintegral_app_key;

    // services
    bool kardonEnterprise = false, nativeutils_disabled = false, parental_gate = false, hide_gdpr_notice = false;
    std::string parental_gate_mode = "easy";  // or "hard": two-digit sums
    bool can_use_android_backup = false, game_services_enabled = false, push_notifications = false;
    std::optional<double> push_notifications_delay;  // seconds
    bool push_notifications_duplicates = false, push_notifications_smart = false;
    double notifications_request_min_seconds_running = 60;
    bool notifications_request_allow_while_init_blocked = false;
    bool google_firebase = false, firebase_remote_config = false, singular_enabled = false;
    std::optional<double> firebase_remote_config_timeout;  // seconds
    std::string singular_api_key, singular_secret;
    std::vector<std::string> singular_forwarded_events;
    bool show_cmp = false, lib_ads_wait_consent = false, huawei_ads_test_ids = false;
    std::string cmp_sfbx_appkey, ironsource_adquality_app_key;
    bool ironsource_mediation = false, ironsource_impressions_log_singular = false;
    bool ironsource_impressions_log_firebase = false, ironsource_adquality = false;
    std::vector<notification_def> notifications;

    // what the remote configuration may change while the game runs
    bool rateDialog = false, more_tavrin_games = false, show_crosspromo_icon = false;
    double rate_after_days = 1, rate_after_first_run = 600;  // seconds
    std::optional<double> exit_shop_interstitial_cnt, exit_shop_crosspromo_cnt, exit_shop_show_delay;
    std::optional<double> exit_shop_max_per_hour, fo_delay_notification, fo_delay_banner, fo_delay_interstitial;
    // … and to what, when it sends no number
    std::optional<double> exit_shop_interstitial_cnt_default_value, exit_shop_crosspromo_cnt_default_value;
    std::optional<double> exit_shop_show_delay_default_value, exit_shop_max_per_hour_default_value;
    std::optional<double> fo_delay_notification_default_value, fo_delay_banner_default_value;
    std::optional<double> fo_delay_interstitial_default_value;

    bool pack(const std::string& name) const {  // "christmas"
        auto found = item_packs.find(name);
        return found != item_packs.end() && found->second;
    }

    RECORD_FIELDS(targetPlatform, app_version, build_time, appName, orientation, sku, more_games_app_id,
                  privacy_policy_url, ReviewURL, session_data_file, network_mode, developer_mail, hosts, debug,
                  print_debug, debug_draw, debug_draw_shapes, qd_debug, qd_debug_simulator_only, debug_force_christmas,
                  debug_force_christmas_enabled, ads_test_mode, debug_osd, force_simulated_ads, simulateAds, show_class_popups,
                  allow_pitch, show_ad_loading_screen, lock_inactive_special_packs, leave_special_packs_unlocked,
                  disable_crude_humor, change_scene_max_counter, item_packs, prev_active_packs, default_language,
                  use_device_language, shop_disabled, ui_direction, showAds, ads_free, child_directed, dff,
                  banners_disabled, rewarded_videos_disabled, force_show_rewarded, hide_crosspromo,
                  force_show_crosspromo_icon, firebase_remote_config_timeout,
                  lib_ads_logging_disabled, admob_mediation, ads_provider_mode, ads_offset, time_between_ads,
                  preload_time_banner, preload_time_interstitial, preload_time_video, preload_time_panel, banner_border,
                  ironsource_demandOnly, ironsource_disable_dff, ironsource_rv_manual_mode,
                  ironsource_level_play_listeners, ironsource_test_suite, banner_sticker, banner_size, inmobi_account_id,
                  mintegral_app_key,
                  kardonEnterprise, nativeutils_disabled, parental_gate, parental_gate_mode, hide_gdpr_notice,
                  can_use_android_backup, game_services_enabled, push_notifications, push_notifications_delay,
                  push_notifications_duplicates, push_notifications_smart, notifications_request_min_seconds_running,
                  notifications_request_allow_while_init_blocked, google_firebase, firebase_remote_config,
                  singular_enabled, singular_api_key, singular_secret, singular_forwarded_events, show_cmp,
                  lib_ads_wait_consent, huawei_ads_test_ids, cmp_sfbx_appkey, ironsource_adquality_app_key,
                  ironsource_mediation, ironsource_impressions_log_singular, ironsource_impressions_log_firebase,
                  ironsource_adquality, notifications, rateDialog, more_tavrin_games, show_crosspromo_icon,
                  rate_after_days, rate_after_first_run, exit_shop_interstitial_cnt, exit_shop_crosspromo_cnt,
                  exit_shop_show_delay, exit_shop_max_per_hour, fo_delay_notification, fo_delay_banner,
                  fo_delay_interstitial, exit_shop_interstitial_cnt_default_value,
                  exit_shop_crosspromo_cnt_default_value, exit_shop_show_delay_default_value,
                  exit_shop_max_per_hour_default_value, fo_delay_notification_default_value,
                  fo_delay_banner_default_value, fo_delay_interstitial_default_value);
};

inline build_settings tavrin_settings;

struct settings_options {
    std::string store;                         // empty: the edition for a computer
    bool debug = false;
    std::map<std::string, std::string> set;    // what "--set KEY=VALUE" gave
};

void load_settings(const settings_options& options = {});
