/*
 * Connects the ad mediator with the service table through which the rest of the game reaches ads.
 * Registering and starting are separate steps: load() stores a function, and calling that function
 * makes the mediator and fills in the table.
 */
#include "game/lib_ads/load.hpp"

#include "game/frame/services/lib_ads.hpp"
#include "game/lib_ads/ironsource_impressions.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"

namespace {

// Made when start-up comes to it, with the settings of this run.
std::unique_ptr<lib_ads_v2> ads;

void start() {
    using std::string_view;
    // The mediator comes first, because the functions below read it through the pointer without a
    // test for null.
    ads = std::make_unique<lib_ads_v2>();
    ironsource_impressions::load();
    auto& service = services::lib_ads;
    service.set_min_time_between_ads = [](double seconds) { ads->set_min_time_between_ads(seconds); };
    service.get_min_time_between_ads = [] { return ads->min_time_between_ads(); };
    service.get_data = [](string_view key) { return ads->data.get_data(key); };
    service.set_data = [](string_view key, const engine::json& value) { ads->data.set_data(key, value); };

    // The lambdas that follow keep references to members of the mediator, which outlive this
    // function. They hold for this one object: whoever puts another in its place has to set them
    // anew, as a further run of start does.
    auto& interstitials = ads->interstitials;
    service.check_will_show_interstitial = [&](string_view name) { return interstitials.check_will_show_interstitial(name); };
    service.show_interstitial = [&](string_view name, bool force, bool panel_off_next) {
        return interstitials.show_interstitial(name, force, panel_off_next);
    };
    auto& videos = ads->rewarded_videos;
    service.is_video_ready = [&](string_view name, bool check_only) { return videos.is_video_ready(name, check_only); };
    service.show_video = [&](string_view name) { videos.show_video(name); };
    service.hide_banner = [] { ads->banners.keep_hidden(true); };
    service.show_banner = [] { ads->banners.keep_hidden(false); };
}

}  // namespace

// Makes nothing yet, so mediator() stays null until the service's load is called.
void lib_ads::load() { services::lib_ads.load = start; }

lib_ads_v2* lib_ads::mediator() { return ads.get(); }
