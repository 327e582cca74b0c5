#include "game/lib_ads/ad_sound.hpp"

#include <memory>

#include "engine/events.hpp"
#include "engine/sound.hpp"
#include "engine/timers.hpp"
#include "game/frame/tavrin_settings.hpp"

namespace {

// Lasts also when the player comes back from where the ad's link led him: the engine then lets all sounds go on.
class silence : public engine::mortal {
public:
    silence() {
        engine::audio::pause_all();
        engine::events::listen(*this, "system", [](const engine::event& event) {
            if (event.fields.value("type", "") == "applicationResume") engine::audio::pause_all();
        });
    }
};

std::unique_ptr<silence> silent;
engine::timer back;

void end_silence() {
    silent.reset();
    engine::audio::resume_all();
}

}  // namespace

void ad_sound::off() {
    if (tavrin_settings.targetPlatform != "itunes") return;
    back.cancel();
    silent = std::make_unique<silence>();
}

void ad_sound::on() {
    static engine::mortal module;
    if (tavrin_settings.targetPlatform != "itunes") return;
    back.cancel();
    back = engine::start_timer(module, 1000, end_silence);
}
