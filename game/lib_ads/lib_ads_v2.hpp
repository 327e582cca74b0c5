// The ad mediator. A second after it is made it looks whether this build shows ads and whether a consent is still missing;
// until then nothing is sent to anybody. Then it reads which networks serve the game, starts them one after the other, and
// gives each kind of ads its turn. Without networks it stays quiet, and there simply are no ads.
//
// The game hears of it by "lib_ads_v2_event" {phase: "pre_init" | "init" | "ads_removed", result, info}.
#pragma once

#include <memory>
#include <set>

#include "engine/requests.hpp"
#include "game/lib_ads/ads_data.hpp"
#include "game/lib_ads/ads_provider.hpp"
#include "game/lib_ads/banners.hpp"
#include "game/lib_ads/interstitials.hpp"
#include "game/lib_ads/mediation_settings.hpp"
#include "game/lib_ads/panels.hpp"
#include "game/lib_ads/rewarded_videos.hpp"

class lib_ads_v2 : public engine::mortal {
public:
    lib_ads_v2();

    void init();
    void remove_ads();                                 // for good; rewarded videos go on where a build always has them
    void restart_ads();
    void get_remote_settings();                        // asks which networks serve the game, and goes by that from then on
    bool started();                                    // one that waits for a consent looks again

    double min_time_between_ads() const { return min_time_between_ads_; }
    void set_min_time_between_ads(std::optional<double> seconds);  // nothing, unless it is a time

    ads_provider* network_of(const ad_hook& hook) const;  // null: it doesn't run, or has no such ads
    void displayed(const std::string& provider);       // a full-screen ad has appeared

    engine::json timing;                               // "data/ads/timing.json", as it is for this build
    ads_data data;
    bool show_rewarded;                                // videos, also in a build without other ads
    std::set<std::string, std::less<>> switched_off;   // networks that developers leave out from the next start on
    class interstitials interstitials{*this};
    class rewarded_videos rewarded_videos{*this};
    class banners banners{*this};
    class panels panels{*this};

    struct network {
        std::unique_ptr<ads_provider> lib;             // stays for the run: a plug-in is started once
        std::vector<ad_hook> hooks;                    // of the present settings
        bool initialized = false;
    };
    network& network_named(const std::string& provider);  // made when it is first needed

    // In debug builds only, each from now on: download_settings_url, get_remote_settings_disabled, skip_simulator_check,
    // min_time_between_ads, change_scene_max_counter; for interstitials and videos …_preload_after_time and …_preload_delay.
    void set_debug_params(const engine::json& params);

private:
    void start_library();
    void on_settings_updated();
    void parse_settings();
    bool is_allowed(const ad_hook& hook) const;        // in this build
    double init_providers();                           // answers the seconds until the last one runs
    void stop();
    void shut_down();
    void on_system_event(const std::string& type);
    std::array<served_ads*, 4> kinds() { return {&interstitials, &rewarded_videos, &banners, &panels}; }
    served_ads* served(const std::string& kind);

    mediation_settings settings_;
    std::map<std::string, network, std::less<>> networks_;
    std::vector<engine::timer> provider_init_timers_;
    engine::timer autoinit_timer_;
    engine::request download_;
    double min_time_between_ads_ = 60;
    bool initialized_ = false, auto_reinit_mode_ = false;
    engine::json debug_params_ = engine::json::object();
    std::int64_t last_suspended_ = 0;
};
