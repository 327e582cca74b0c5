/*
 * Replaces two entry points of the ads service, the question whether a video is ready and the call
 * that shows it, with simulated ones. The copy in module().lib_ads is both the way back and the
 * sign that the simulation is on. Once on, a cycle runs: a timer makes a video ready, showing it
 * uses it up, and its end starts the timer again.
 */
#include "game/devtools/simulated_ads.hpp"

#include <optional>

#include "engine/device.hpp"
#include "engine/stage.hpp"
#include "engine/timers.hpp"
#include "game/devtools/simulated_creative.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace simulated_ads {
namespace {

struct state : engine::mortal {
    bool rewarded_video_ready = false;
    std::optional<services::ads_service> lib_ads;  // the mediator's own entry points while they are replaced
};

state& module() {
    static state only;
    return only;
}

void tell(const char* action, bool success) {
    engine::events::dispatch({"rewarded_video_event", {{"action", action}, {"success", success}}});
}

void preload() {
    // The assignment is made before tell() is called and gives it true, so whoever hears the event
    // already finds the video ready.
    engine::start_timer(module(), 2000, [] { tell("preload", module().rewarded_video_ready = true); });
}

void show_video() {
    // Cleared before the video opens, so that a second one can't be asked for during playback.
    module().rewarded_video_ready = false;
    engine::create<simulated_creative>("rewarded_video", "", [](bool success) {
        tell("playback_ended", success);
        preload();
    });
    engine::events::dispatch({"video_event", {{"action", "displayed"}}});  // it counts as any other
}

}  // namespace

bool load_simulated_ads(bool force, bool on) {
    const auto say = [](const char* message) { utils::print_debug("SIMULATED_ADS", message); };
    if (!tavrin_settings.debug) return say("SIMULATED ADS NOT ALLOWED IN PRODUCTION MODE"), false;
    if (!force && !engine::device::simulator()) return say("SIMULATED ADS DISABLED"), false;
    auto &own = module().lib_ads;
    auto& ads = services::lib_ads;
    // The state asked for is already there. Copying again while loaded would store the simulated
    // functions as the service's own, and they could never be given back.
    if (on == own.has_value()) {
        say(on ? "simulated ads already loaded" : "simulated ads not loaded");
    } else if (on) {
        // The copy has to come before the two replacements below.
        own = ads;
        module().rewarded_video_ready = false;
        ads.is_video_ready = [](std::string_view) { return module().rewarded_video_ready; };
        ads.show_video = [](std::string_view) { show_video(); };
        preload();
    } else {
        // Just the two replaced functions go back; other changes made to the service in the
        // meantime are kept.
        ads.is_video_ready = own->is_video_ready, ads.show_video = own->show_video;
        own.reset();
    }
    return true;
}

bool loaded() { return module().lib_ads.has_value(); }

}  // namespace simulated_ads
