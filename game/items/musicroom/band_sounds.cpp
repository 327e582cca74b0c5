#include "game/items/musicroom/band_sounds.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"

namespace musicroom {

namespace audio = engine::audio;

namespace {

constexpr double fade_in = 250, fade_out = 500, muting = 250;  // ms

// By number. Some instruments are seen but not heard, and some heroes don't sing.
const std::vector<std::string> instruments = {
    "", "guitar1", "maracas1", "trumpet1", "", "bass1", "piano1", "drums1", "harph1", "", "", "", "elguitar1", "violin1",
    "", "metronome1"};
const std::vector<std::string> voices = {
    "", "zenko_disco", "pig_disco", "rabbit_disco", "hedhog_disco_1", "lopsi_disco", "crocodil_disco", "owl_disco",
    "pinguin_disco", "panda_disco", "", "", "fox_disco", "unicorn_disco"};

}  // namespace

band_sounds::band_sounds() {
    sounds::preload_sounds(voices);
    const auto ids = sounds::play_in_step(instruments);
    for (std::size_t i = 0; i < ids.size(); ++i) loops_.push_back({instruments[i], ids[i]});
}

band_sounds::~band_sounds() {
    for (const part& loop : loops_) audio::fade_out(loop.id, fade_out);
    audio::fade_out(singer_.id, fade_out);
}

void band_sounds::play(int instrument, bool on) {
    part& loop = loops_.at(std::size_t(instrument));
    if (!loop.id || loop.heard == on) return;
    loop.heard = on;
    fade(loop, on ? fade_in : fade_out);
}

void band_sounds::sing(int hero, bool on) {
    if (on == bool(singer_.id)) return;
    if (!on) return audio::fade_out(std::exchange(singer_, {}).id, fade_out);
    const std::string& voice = voices.at(std::size_t(hero));
    singer_ = {voice, sounds::play_in_step({voice}, loops_[1].id).front(), true};
    fade(singer_, fade_in);
}

bool band_sounds::heard() const { return singer_.id || std::ranges::any_of(loops_, &part::heard); }

// Without any loop, when all channels were taken, the clock beats the time.
double band_sounds::position() const {
    const auto loop = std::ranges::find_if(loops_, [](const part& each) { return audio::playing(each.id); });
    return loop == loops_.end() ? engine::clock::game_ms() : audio::position(loop->id);
}

void band_sounds::mute(bool on) {
    muted_ = on;
    for (const part& loop : loops_) fade(loop, muting);
    fade(singer_, muting);
}

void band_sounds::follow_settings() {
    for (const part& loop : loops_) fade(loop, 0);
    fade(singer_, 0);
}

void band_sounds::fade(const part& who, double ms) const {
    audio::fade(who.id, who.heard && !muted_ ? sounds::get_original_volume(who.sound) : 0, ms);
}

}  // namespace musicroom
