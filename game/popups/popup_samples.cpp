#include "game/popups/popup_samples.hpp"

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/popups/lib_popups.hpp"

namespace {

// As every opener does it.
void show_video(const std::string& video) {
    auto& host = *lib_popups::popups_interface;
    engine::events::forget(host, "rewarded_video_event");
    if (!lib_popups::is_video_ready(video)) return lib_popups::video_not_ready();
    engine::events::listen(host, "rewarded_video_event", [&host, video](const engine::event& e) {
        if (e.fields.value("action", "") != "playback_ended") return;
        engine::events::forget(host, "rewarded_video_event");
        services::lib_ads.video_name.clear();
        utils::print_debug("LIB POPUPS", "WATCH VIDEO FINISHED", video, e.fields.value("success", false));
    });
    services::lib_ads.video_name = video;
    services::lib_ads.show_video(video);
}

lib_popups::params read_params(const engine::json& sample) {
    const auto given = sample.value("params", engine::json::object());
    lib_popups::params params{.room_name = given.value("room_name", ""), .video_name = given.value("video_name", ""),
                              .price = given.value("price", 0), .reward = given.value("reward", 0),
                              .info = given.value("info", false),
                              .end_time = engine::clock::calendar() + sample.value("rest", 0),
                              .data = given.value("data", engine::json::object())};
    params.video_callback = [video = params.video_name] { show_video(video); };
    params.pay_callback = [price = params.price] { utils::print_debug("LIB POPUPS", "PAY WITH COINS:", price); };
    return params;
}

}  // namespace

const engine::json& popup_samples::all() { return engine::files::data("data/popup_samples.json"); }

bool popup_samples::show(std::string_view name) {
    for (const auto& sample : all()) {
        if (sample.at("title") != name && sample.at("kind") != name) continue;
        if (sample.at("kind") == "") lib_popups::button_handler({.name = "button_shop"});
        else lib_popups::show_popup(sample.at("kind").get<std::string>(), read_params(sample));
        return true;
    }
    return false;
}
