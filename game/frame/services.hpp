// What earlier folders of the game call in later ones: `services::lib_popups.show_popup("settings", {})`.
// Each struct stands for a module of that name; its folder fills the hooks in when it is loaded.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/display/display_object.hpp"
#include "engine/events.hpp"
#include "game/frame/hook.hpp"

class game_object;

namespace services {

using engine::json;

// display ------------------------------------------------------------------------------------------------------

struct display_service {
    hook<void()> preload_shaders;                    // registers the game's filter effects
    hook<std::string(const engine::display_object&)> name_of;  // what a game object is called, for the error report
};
inline display_service display;

// ui -----------------------------------------------------------------------------------------------------------

struct loading_params {
    bool show_progress = true, keep_in_front = true;
    float start_progress = 0;                        // 0 to 1: where the bar of the first phase ends
};

struct loading_screen_service {
    // Answers the action that fades it out.
    hook<std::function<void()>(const loading_params&)> new_loading;
};
inline loading_screen_service lib_loading_screen;

struct restored_game_service {
    // Asks whether to keep the game of this save or to start a new one.
    hook<void(const json& save, std::function<void(bool keep)>)> ask =
        [](const json&, const std::function<void(bool)>& answer) { answer(true); };
};
inline restored_game_service restored_game;

struct overlay_service {
    hook<void()> load;             // the letterbox bars
};
inline overlay_service lib_overlay;

struct message_params {
    std::string text;
    float x = 0, y = 0, size = 16, distance = 50;
    engine::colour colour;
    double delay = 0, fadeout_delay = 100;
};

struct osd_service {
    hook<void(const message_params&)> show;          // a short message that rises and fades
};
inline osd_service osd;

// rooms --------------------------------------------------------------------------------------------------------

// The room on screen, as the scene switch and the heads-up display see it; without a room every hook is absent.
struct room_service {
    hook<void(bool)> move_room;      // false: ends the edge scrolling that a dragged item started
    hook<void()> save_state;         // writes the room's file when it has changed
    hook<void(bool)> open_inventory; // the hero shelf
};
inline room_service room;

// heroes -------------------------------------------------------------------------------------------------------

struct roster_service {
    hook<void()> load;               // who the heroes are, once it is known which saved game goes on
};
inline roster_service heroes_roster;

// popups -------------------------------------------------------------------------------------------------------

struct popup_params {
    std::string room_name, video_name;
    int price = 0, reward = 0;                       // coins
    bool info = false;                               // tells about a running rent instead of offering one
    std::int64_t end_time = 0;                       // of that rent, seconds since 1970
    bool on_scene_show = false;                      // opened while its scene is still coming up
    json data = json::object();                      // what one kind alone reads: icon, title, ids …
    engine::ref<engine::mortal> owner = {};          // the callbacks die with it
    std::function<void(int choice)> callback = {};
    std::function<void()> video_callback = {}, pay_callback = {}, close_callback = {};
    std::function<void()> shop_closed = {};          // after a visit to the shop that this popup led to
};

struct popups_service {
    hook<void(engine::group& in, engine::point centre)> init;  // the one host; later calls change nothing
    hook<void(std::string_view kind, const popup_params&)> show_popup;
    hook<void()> close_at_once;                      // the open popup, without its animation
    hook<bool()> on_back_button_pressed;             // true: consumed
    hook<bool(std::string_view video)> is_video_ready;  // and the player wants videos
    hook<void()> video_not_ready;                    // says so
    hook<void(std::string_view button)> button_handler;  // as if it had been pressed; only while enabled
    hook<void(std::string_view button)> _button_handler; // the action itself
};
inline popups_service lib_popups;

// particles ----------------------------------------------------------------------------------------------------

struct preset_options {
    bool play = false, stop = false, destroy = false, clear = false;
    bool loop = false, one_shot = false, continue_particles = false;
    std::optional<float> x = {}, y = {}, rotation = {};
    engine::ref<engine::group> group = {};           // the emitter goes into it
    engine::ref<engine::group> draw_parent = {};     // its particles are drawn in it
    engine::ref<engine::display_object> target = {}; // followed
    bool target_rotation = false;
    float target_rotation_offset = 0, target_offset_x = 0, target_offset_y = 0;
    std::string name = {};                           // keeps several emitters of one preset apart …
    int id = 0;                                      // … as does this, for heroes and kinds
    std::optional<float> emission_rate = {}, emission_radius = {}, override_direction = {};
    std::optional<double> duration = {};             // ms; also of the next start of one that exists
    json properties = json::object();                // replaces those of its particle types
    json data = json::object();                      // what one preset alone reads: colours …
};

struct emitter_options {
    std::string file, image;                         // the description and the particle's picture
    engine::ref<engine::group> parent = {};
    bool absolute = false;                           // particles stay where they were emitted
    float x = 0, y = 0, scale = 1;
    std::optional<double> duration = {};             // ms; absent: the description's, else without end
};

struct particles_service {
    hook<engine::display_object*(std::string_view preset, const preset_options&)> preset;
    hook<engine::display_object*(const emitter_options&)> new_emitter;
};
inline particles_service lib_particles;

// minis, collections -------------------------------------------------------------------------------------------

struct load_service {
    hook<void()> load;
};
struct minis_catalogue_service {
    hook<std::string(int id)> picture;               // of a mini, by its file
};
inline minis_catalogue_service def_minis;
inline load_service lib_minis_log_times;             // counts the minis' visits
inline load_service lib_exit_shop_ad;                // paces the ad after the shop

// lib_ads ------------------------------------------------------------------------------------------------------

// Results arrive as the global event "rewarded_video_event" {action: "preload" | "playback_ended", success}.
struct ads_service {
    hook<void()> load;
    hook<void(double seconds)> set_min_time_between_ads;
    hook<double()> get_min_time_between_ads;         // seconds
    hook<bool(std::string_view placement)> check_will_show_interstitial;
    hook<bool(std::string_view placement, bool force, bool skip_next_panel)> show_interstitial;
    hook<bool(std::string_view placement, bool check_only)> is_video_ready;  // loads one when there is none
    hook<void(std::string_view placement)> show_video;
    hook<void()> hide_banner, show_banner;           // hidden: until it is shown again

    // For whoever paces ads of his own.
    hook<json(std::string_view key)> get_data;       // of the mediator's data file
    hook<void(std::string_view key, const json& value)> set_data;
    std::int64_t global_last_ad_shown = 0;           // seconds since 1970; of any full screen
    bool first_open_checked_interstitial = false;    // this install is old enough for interstitials
    hook<void()> show_exit_shop_ad;                  // after the coin shop; `lib_exit_shop_ad` puts it here
};
inline ads_service lib_ads;

// services -----------------------------------------------------------------------------------------------------

// The reply arrives as the global event "remote_config_event" {status: "refresh" | "error", response, info}.
struct remote_config_service {
    hook<void()> get_config;
};
inline remote_config_service lib_remote_config;

struct firebase_service {
    hook<void()> init_remote_config;
    hook<void(std::function<void(const std::string& status)>)> fetch_remote_config =
        [](const std::function<void(const std::string&)>& callback) { callback("failed"); };
    hook<json(std::string_view key, std::string_view kind)> get_remote_config_value;
    hook<void()> get_firebase_installation_id, get_firebase_installation_auth_token;
};
inline firebase_service lib_firebase;

struct attribution_service {
    hook<void()> init;
    hook<bool(const std::string& provider, const json& data)> log_impression;  // what an ad has earned
};
inline attribution_service lib_singular;

struct notification_service {
    hook<void()> load, register_notifications, cancel_notifications;
    hook<void(bool user_initiated)> init;            // who switches them on may be asked for the permission at once
    hook<bool()> initialized;
};
inline notification_service lib_notification;

struct consent_service {
    hook<void(bool display_consent, std::function<void(const std::string& result)>)> init;
    hook<bool()> is_subject_to_gdpr, is_consent_accepted;
    hook<bool()> can_display_ads = [] { return true; };  // false: a consent is still missing
    hook<void()> show_gdpr_settings;
};
inline consent_service lib_cmp;

inline load_service lib_gdpr_notice;                 // the first room of a run may tell how privacy is kept

struct analytics_service {
    hook<void()> init;
    hook<void(std::string_view name, const json& params)> LogEvent, LogEvent_typed;
    hook<void(const std::string& report)> LogError;
    hook<void(std::string_view screen)> LogScreen;
};
inline analytics_service firebase_analytics;

struct crosspromo_service {
    hook<game_object*(bool micro)> new_crosspromo_button;  // the caller places it; null: there is none

    // Screens about our other games.
    hook<bool()> initialized, all_data_ready;
    hook<void()> init;                               // reads what is stored, and downloads what is missing
    hook<json()> get_games_data;                     // {assets_data: [{app_sku, …}, …]}, as they follow each other
    hook<void(std::string_view app_sku)> new_crosspromo;  // opens them at this game, or at the first one
};
inline crosspromo_service lib_crosspromo_v3, lib_crosspromo_icon;

// devtools -----------------------------------------------------------------------------------------------------

struct developer_service {
    hook<void()> cheat_menu;                         // built the first time, then brought to the front
    hook<bool(bool force, bool on)> load_simulated_ads;  // rewarded videos without any ad network; false: refused
};
inline developer_service devtools;

}  // namespace services
