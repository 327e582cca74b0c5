/*
 * Starts nine loops together at volume zero and from then on only fades them, so that they stay in
 * step while the rooms change. Filling the players is what makes the music count as running: a
 * scene asked for before that is ignored. The chosen scene's set decides who is heard and how
 * loud, and both timers' callbacks read it, so they may run only while there is a set. Ending the
 * music fades out every loop and clears players, set and timers, but keeps the player's volume for
 * the next start.
 */
#include "game/frame/sounds_instruments.hpp"

#include <algorithm>
#include <utility>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"

namespace sounds {

namespace {
constexpr const char* names[] = {"drums",   "bass",     "piano",   "guitar", "harph",
                                 "maracas", "clarinet", "trumpet", "sleigh"};  // on the channels from 1 on
// Each span is twice the one before, 17'143, 34'286 and 68'572 ms, so changes timed by them are
// whole multiples of eight bars apart.
constexpr double bars_8 = 17'143, bars_16 = 34'286, bars_32 = 68'572;          // ms
constexpr double scene_fade = 1250, guest_fade = 500;                          // ms
}  // namespace

const instruments::scene_set* instruments::set_of(std::string_view scene) {
    // Built on the first call and never changed afterwards, so a pointer into it stays valid for
    // the whole run and may be kept in set_.
    static const auto sets = [] {
        std::map<std::string, scene_set, std::less<>> found;
        for (const auto& [name, set] : engine::files::data("data/music.json").items()) {
            const std::vector<std::string> nobody;
            found[name] = {set.value("main", nobody), set.value("optional", nobody), set.value("volume", 1.0f)};
        }
        return found;
    }();
    const auto found = sets.find(scene);
    return found == sets.end() ? nullptr : &found->second;
}

std::vector<std::string> instruments::loops() {
    std::vector<std::string> all;
    for (const std::string name : names) all.push_back(name + "_bg");
    return all;
}

void instruments::start() {
    if (running()) return;
    std::vector<std::pair<std::string, engine::play_options>> loops;
    for (const std::string name : names) {
        // A loop without a definition still takes its place, with an empty filename and volume 0.
        // Leaving it out would shift the channels and the ids of all that follow.
        const auto* def = find(name + "_bg");
        players_[name].base_volume = def ? def->volume : 0;
        // The size before adding gives the channel: 0 for the drums makes 1, 8 for the sleigh
        // makes 9.
        const int channel = static_cast<int>(loops.size()) + 1;
        loops.emplace_back(def ? def->filename : "",
                           engine::play_options{.channel = channel, .loops = -1, .volume = 0});
    }
    const auto ids = engine::audio::play_together(loops);
    for (std::size_t i = 0; i < ids.size(); ++i) players_[names[i]].id = ids[i];
}

void instruments::end() {
    // The ids are needed for fading, so the players are cleared only after this.
    for (const auto& [name, who] : players_) engine::audio::fade_out(who.id, guest_fade);
    players_.clear();
    set_ = nullptr;
    optional_sounds_timer_.cancel();
    christmas_sounds_timer_.cancel();
}

void instruments::play(std::string_view scene) {
    if (!running()) return;
    set_ = set_of(scene);
    // The set is chosen first because hear() takes its volume from it. Even a loop already heard
    // is faded again, as the new set may be louder or softer; guests of the last scene fall silent
    // unless they belong to the new main ones.
    for (auto& [name, who] : players_) hear(who, set_ && std::ranges::count(set_->main, name), scene_fade);

    optional_sounds_timer_.cancel();
    if (set_ && !set_->optional.empty()) {
        optional_sounds_timer_ = engine::start_timer(*this, bars_16, [this] { invite_a_guest(); }, 0);
    }
    // Without a set the timer has to stop, since its callback reads the set without asking.
    if (!set_ || !tavrin_settings.pack("christmas")) {
        christmas_sounds_timer_.cancel();
    } else if (!christmas_sounds_timer_.running()) {  // else its rhythm carries on into the next room
        christmas_sounds_timer_ = engine::start_timer(*this, bars_8, [this] { sleigh_bells(); }, 0);
    }
}

void instruments::set_volume(float volume) {
    volume_ = volume;
    for (const auto& [name, who] : players_) {
        // Unheard loops stay at zero; they take up the new volume when hear() next brings them in.
        if (who.heard) engine::audio::set_volume(who.id, volume_of(who));
    }
}

void instruments::hear(player& who, bool heard, double ms) {
    who.heard = heard;
    engine::audio::fade(who.id, heard ? volume_of(who) : 0, ms);
}

float instruments::volume_of(const player& who) const {
    // With a base of 0.5, a player's volume of 0.8 and a set's 1.5 the loop plays at 0.6.
    return who.base_volume * volume_ * (set_ ? set_->volume : 1);
}

void instruments::invite_a_guest() {
    const auto& guests = set_->optional;
    // The timer is started only for a set with guests, so the upper bound is never -1. A name in
    // the data that is none of the nine is passed over.
    const auto found = players_.find(guests[engine::random_int(0, static_cast<int>(guests.size()) - 1)]);
    if (found != players_.end()) hear(found->second, !found->second.heard, guest_fade);
}

void instruments::sleigh_bells() {
    auto &sleigh = players_["sleigh"], &maracas = players_["maracas"];
    hear(sleigh, !sleigh.heard, guest_fade);
    // The interval follows the new state: about 34 seconds with bells, then about 69 without.
    christmas_sounds_timer_.set_interval(sleigh.heard ? bars_16 : bars_32);
    // Equal states mean that both play or both rest, so the maracas take the opposite one. Bells
    // just on with maracas on sends the maracas off; bells just off with maracas off brings them
    // back. Rooms without maracas among their main ones are left alone.
    if (std::ranges::count(set_->main, "maracas") && maracas.heard == sleigh.heard) {
        hear(maracas, !sleigh.heard, guest_fade);
    }
}

}  // namespace sounds
