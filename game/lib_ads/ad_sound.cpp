#include "game/lib_ads/ad_sound.hpp"

#include "engine/sound.hpp"
#include "engine/timers.hpp"
#include "game/frame/tavrin_settings.hpp"

namespace {
engine::timer back;
}

void ad_sound::off() {
    if (tavrin_settings.targetPlatform != "itunes") return;
    back.cancel();
    engine::audio::pause_all();
}

void ad_sound::on() {
    static engine::mortal module;
    if (tavrin_settings.targetPlatform != "itunes") return;
    back.cancel();
    back = engine::start_timer(module, 1000, engine::audio::resume_all);
}
