#include "game/popups/popup_samples.hpp"

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/popups/lib_popups.hpp"

namespace {

lib_popups::params read_params(const engine::json& sample) {
    const auto given = sample.value("params", engine::json::object());
    lib_popups::params params{.room_name = given.value("room_name", ""), .video_name = given.value("video_name", ""),
                              .price = given.value("price", 0), .reward = given.value("reward", 0),
                              .info = given.value("info", false),
                              .end_time = engine::clock::calendar() + sample.value("rest", 0),
                              .data = given.value("data", engine::json::object())};
    params.video_callback = [video = params.video_name] {
        economy::watch_video(*lib_popups::popups_interface, video,
                             [video] { utils::print_debug("LIB POPUPS", "WATCH VIDEO FINISHED", video); });
    };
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
