#include "game/lib_ads/load.hpp"

#include "engine/stage.hpp"
#include "game/frame/services.hpp"
#include "game/lib_ads/ads_test_panel.hpp"
#include "game/lib_ads/ironsource_impressions.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"

namespace {

// Made when start-up comes to it, with the settings of this run.
std::unique_ptr<lib_ads_v2> ads;

void start() {
    ads = std::make_unique<lib_ads_v2>();
    ironsource_impressions::load();
    auto& service = services::lib_ads;
    service.set_min_time_between_ads = [](double seconds) { ads->set_min_time_between_ads(seconds); };
    service.get_min_time_between_ads = [] { return ads->min_time_between_ads(); };
    service.check_will_show_interstitial = [](std::string_view name) { return ads->interstitials.check_will_show_interstitial(name); };
    service.show_interstitial = [](std::string_view name, bool force) { return ads->interstitials.show_interstitial(name, force); };
    service.is_video_ready = [](std::string_view name, bool check_only) { return ads->rewarded_videos.is_video_ready(name, check_only); };
    service.show_video = [](std::string_view name) { ads->rewarded_videos.show_video(name); };
    service.get_data = [](std::string_view key) { return ads->data.get_data(key); };
    service.set_data = [](std::string_view key, const engine::json& value) { ads->data.set_data(key, value); };
}

}  // namespace

void lib_ads::load() { services::lib_ads.load = start; }

void lib_ads::test() {
    static engine::ref<ads_test_panel> open;
    if (open) open->destroy();
    else if (ads) open = engine::create<ads_test_panel>(*ads);
}
