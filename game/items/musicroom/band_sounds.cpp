/*
 * Lets instruments join and leave by fading loops that are already running, so none has to be
 * started in time. Playing and singing change who counts as heard, after which balance() sets all
 * volumes anew. A voice, unlike a loop, is started when its hero begins to sing, in step with a
 * loop that is playing, and given up when the hero stops.
 */
#include "game/items/musicroom/band_sounds.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "game/frame/sounds.hpp"
#include "game/heroes/def_heroes.hpp"

namespace musicroom {

namespace audio = engine::audio;

namespace {

constexpr double fade_in = 250, fade_out = 500, muting = 250;  // ms
constexpr float louder[] = {0, 8, 5, 3, 1.5f, 0};                // dB, by how many are heard

std::vector<std::string> instruments() {
    std::vector<std::string> loops;
    for (const auto& kind : engine::files::data("data/rooms/musicroom/items.json")) {
        const engine::json properties = kind.value("properties", engine::json::object());
        if (properties.contains("loop_sound")) loops.push_back(properties["loop_sound"]);
    }
    return loops;
}

}  // namespace

band_sounds::band_sounds() {
    for (const hero_def& hero : def_heroes::list()) sounds::load_sound(hero.song);
    const auto names = instruments();
    const auto ids = sounds::play_in_step(names);
    for (std::size_t i = 0; i < ids.size(); ++i) loops_.push_back({names[i], ids[i]});
}

band_sounds::~band_sounds() {
    for (const part& loop : loops_) audio::fade_out(loop.id, fade_out);
    audio::fade_out(singer_.id, fade_out);
}

void band_sounds::play(const std::string& loop, bool on) {
    const auto found = std::ranges::find(loops_, loop, &part::sound);
    // Nothing happens for an unknown loop, for one that got no play id, or when the state is
    // already as asked.
    if (found == loops_.end() || !found->id || found->heard == on) return;
    found->heard = on;
    balance(on ? fade_in : fade_out);
}

void band_sounds::sing(int hero, bool on) {
    if (on == bool(singer_.id)) return;
    if (on) {
        const std::string& song = def_heroes::of(hero).song;
        if (song.empty()) return;
        singer_ = {song, sounds::play_in_step({song}, leader()).front(), true};
    } else {
        // The singer is emptied before the fade begins, so balance() no longer counts the voice or
        // changes the fade just started.
        audio::fade_out(std::exchange(singer_, {}).id, fade_out);
    }
    balance(on ? fade_in : fade_out);
}

bool band_sounds::heard() const { return singer_.id || std::ranges::any_of(loops_, &part::heard); }

engine::play_id band_sounds::leader() const {
    const auto loop = std::ranges::find_if(loops_, [](const part& each) { return audio::playing(each.id); });
    return loop == loops_.end() ? engine::play_id() : loop->id;
}

double band_sounds::position() const { return leader() ? audio::position(leader()) : engine::clock::game_ms(); }

void band_sounds::mute(bool on) {
    muted_ = on;
    balance(muting);
}

void band_sounds::follow_settings() { balance(0); }

void band_sounds::balance(double ms) const {
    const auto playing = std::ranges::count_if(loops_, &part::heard) + bool(singer_.id);
    // Decibels become a factor: one heard gets 8 dB, about 2.5 times the original volume, two get
    // 5 dB, about 1.8 times. From five on the last entry holds, 0 dB or a factor of 1.
    const float each = std::pow(10.0f, louder[std::min<std::size_t>(playing, std::size(louder) - 1)] / 20);
    const auto fade = [&](const part& who) {
        audio::fade(who.id, who.heard && !muted_ ? sounds::get_original_volume(who.sound) * each : 0, ms);
    };
    std::ranges::for_each(loops_, fade);
    fade(singer_);
}

}  // namespace musicroom
