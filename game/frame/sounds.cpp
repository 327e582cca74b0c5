/*
 * Turns sound names into plays on engine channels, looking up file and volume in a table that is
 * read once. Effects go through `start`, which notes each play by channel in `manager`; music
 * tracks and the ambient loop go through `start_loop` and have records of their own, while the
 * instruments are left to `band()`. A record keeps the volume before the player's setting is
 * applied, so that switches and volume changes can work out the heard volume anew. `load` has to
 * run after the session is read, since it takes the volumes from there.
 */
#include "game/frame/sounds.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <set>
#include <utility>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/recorder.hpp"
#include "engine/scenes.hpp"
#include "game/frame/services/ui.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds_instruments.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace audio = engine::audio;

namespace sounds {

namespace {

constexpr auto tag = "SOUNDS";
constexpr int reserved_channels = 11, event_channel = 32;
constexpr double music_fade = 1250, twins = 30;  // ms

// What is known of a play after its start. Channels are used again, so a record only counts while
// its `id` equals the id in question.
struct played {
    engine::play_id id;
    const sound_def* def = nullptr;
    float base_volume = 1;           // before the player's
    bool endless = false;
    double started = 0;              // game time, ms
};

struct {
    float sound_volume = 0, music_volume = 0;         // 0 while switched off
    // One slot more than there are channels, because these count from 1 and serve as the index.
    std::array<played, audio::channels + 1> effects;  // by channel
    played music, ambient;
    int music_channel = 0;                            // of the last track
    std::map<std::string, std::string, std::less<>> last_char_sounds;
} manager;

instruments& band() {
    static instruments only;
    return only;
}

struct sound_tables {
    std::map<std::string, sound_def, std::less<>> sounds;
    std::map<std::string, std::vector<std::string>, std::less<>> events;
};

const sound_tables& tables() {
    // Read at the first call and kept for the rest of the run, so pointers into these maps stay
    // valid. Without the file both maps are empty and each name counts as missing.
    static const auto read = [] {
        const auto file = engine::files::read_data("sfx/sounds.json");
        sound_tables all;
        if (file.is_null()) return all;
        for (const auto& [name, def] : file.at("sounds").items()) {
            all.sounds[name] = {def.at("filename").get<std::string>(), def.at("volume").get<float>()};
        }
        file.at("events").get_to(all.events);
        return all;
    }();
    return read;
}

void show(const std::string& text, float x, engine::colour colour) {
    if (tavrin_settings.debug && tavrin_settings.debug_osd) {
        services::osd.show(services::message_params{.text = text, .x = x, .y = 200, .size = 8, .distance = 160,
                                                    .colour = colour, .delay = 0, .fadeout_delay = 6000});
    }
}

// Each is told once, with the tables that should have it. "no_music" is the name of silence.
engine::play_id missing(std::string_view name) {
    static std::set<std::string, std::less<>> told;
    if (name.empty() || name == "no_music" || !told.emplace(name).second) return {};
    engine::report_error("audio/*.table, sfx/sounds.json: there is no sound " + std::string(name));
    show("MISSING SOUND: " + std::string(name), 300, {1, 0, 0});
    return {};
}

// Two things that sound alike in the same moment are heard as one, not as one that is twice as loud.
bool has_twin(const sound_def& def) {
    // Only an audible play counts as a twin. With starts of one sound at 0, 20 and 40 ms, the
    // second is muted by the first; the third is heard, as the first is then 40 ms old and the
    // second has volume 0.
    return std::ranges::any_of(manager.effects, [&def](const played& other) {
        return other.def == &def && other.base_volume > 0 && engine::clock::game_ms() - other.started < twins &&
               audio::playing(other.id);
    });
}

engine::play_id start(std::string_view name, const play_params& params, double offset = 0) {
    if (!find(name)) return missing(name);
    engine::record("sound", name);
    // Endless loops start even while sound is off, at volume 0, so that `toggle_sound` can later
    // make them heard where they have got to.
    const bool endless = params.loops < 0;
    if (!session.sound && !params.force && !endless) return {};
    if (!load_sound(name)) return missing(name);
    const sound_def& def = *find(name);
    // A twin is muted rather than skipped, so the caller still gets an id and its callback.
    // Otherwise a sound of volume 0.5 with factor 0.8 has the base 0.4, and is played at 0.2 when
    // the player's volume is 0.5.
    const float base_volume = !endless && has_twin(def) ? 0 : def.volume * params.factor;
    const auto id = audio::play(def.filename, {.channel = params.channel, .loops = params.loops,
                                               .volume = base_volume * manager.sound_volume,
                                               .fade_in = params.fade_in, .offset = offset,
                                               .owner = params.owner, .on_complete = params.on_complete});
    if (id) {
        manager.effects[id.channel] = {id, &def, base_volume, endless, engine::clock::game_ms()};
        const auto volume = " (" + utils::as_text(base_volume) + ") ";
        show(std::to_string(id.channel) + " -> " + std::string(name) + volume + def.filename, 100, {0, 0, 1});
    }
    return id;
}

// A music track or an ambient loop, fading in where the last one fades out.
played start_loop(std::string_view name, int channel, float volume) {
    // The record then holds an empty id, which callers take for nothing playing.
    if (!load_sound(name)) return {missing(name)};
    engine::record("sound", name);
    const sound_def& def = *find(name);
    const auto id = audio::play(def.filename, {.channel = channel, .loops = -1, .volume = def.volume * volume,
                                               .fade_in = music_fade});
    return {id, &def, def.volume, true};
}

void announce(const char* mode, bool state, float volume, const char* change) {
    engine::events::dispatch({"sound_settings",
                              {{"mode", mode}, {"state", state}, {"volume", volume}, {"change", change}}});
}

// The stored volume, whether or not the switch is on; callers put 0 in its place when it is off.
float wanted_volume(kind which) {
    return static_cast<float>((which == kind::music ? session.music_volume : session.sound_volume).value_or(1));
}

}  // namespace

void load() {
    // Keeps the channels of instruments and music out of the choice when an effect asks for a free
    // one.
    audio::reserve(reserved_channels);
    manager.sound_volume = session.sound ? wanted_volume(kind::sound) : 0;
    manager.music_volume = session.music ? wanted_volume(kind::music) : 0;
    band().set_volume(manager.music_volume);
}

const std::map<std::string, sound_def, std::less<>>& sounds_def() { return tables().sounds; }

const sound_def* find(std::string_view name) {
    const auto found = sounds_def().find(name);
    return found == sounds_def().end() ? nullptr : &found->second;
}

bool load_sound(std::string_view name) {
    const auto* def = find(name);
    return def && audio::load(def->filename);
}

void preload_sounds(const std::vector<std::string>& names) {
    for (const auto& name : names) load_sound(name);
}

void preload_sounds() {
    for (const auto& [name, def] : sounds_def()) load_sound(name);
}

double duration(std::string_view name) { return load_sound(name) ? audio::duration(find(name)->filename) : 0; }

engine::play_id play_sound(std::string_view name, play_params params) { return start(name, params); }

std::vector<engine::play_id> play_in_step(const std::vector<std::string>& names, engine::play_id with) {
    std::vector<std::pair<std::string, engine::play_options>> loops;
    for (const auto& name : names) {
        // A sound that can't be loaded still takes its place with an empty file name, so that ids
        // and names keep the same index.
        loops.emplace_back(load_sound(name) ? find(name)->filename : "", engine::play_options{.loops = -1, .volume = 0});
    }
    const auto ids = audio::play_together(loops);
    for (std::size_t i = 0; i < ids.size(); ++i) {
        if (!ids[i]) continue;
        // The position is wrapped to the loop's own length: when the other play is at 9500 and
        // this loop lasts 4000, it goes on from 1500.
        if (with) audio::seek(ids[i], std::fmod(audio::position(with), duration(names[i])));
        // Base volume 0 keeps the loop silent until `set_volume` gives it a factor; as an endless
        // one it also outlives `toggle_sound(false)`.
        manager.effects[ids[i].channel] = {ids[i], find(names[i]), 0, true};
    }
    return ids;
}

engine::play_id stop_play_sound(engine::play_id& held, std::string_view name, float factor, double fade) {
    if (name.empty()) return {};
    // The old play goes on while it fades. Were it still noted here, the same sound started again
    // within 30 ms would find it as a twin and be mute. The comparison spares a newer play that
    // has taken over the channel.
    if (held && manager.effects[held.channel].id == held) manager.effects[held.channel] = {};  // no twin: it makes room
    audio::fade_out(held, fade);
    return held = start(name, {.factor = factor});
}

engine::play_id play_full_sound(engine::play_id& held, std::string_view name) {
    // A paused play also blocks a new one. The empty id returned here leaves `held` as it was.
    if (name.empty() || audio::playing(held) || audio::paused(held)) return {};
    return held = start(name, {});
}

engine::play_id play_event_sound(std::string_view event, event_params params) {
    const auto found = tables().events.find(event);
    const bool unseen = !engine::scenes::overlay().empty();  // who speaks there is behind it
    if (!session.sound || unseen || found == tables().events.end()) return {};
    // With `keep_channel` the 0 asks for a free channel; otherwise one channel is shared, and the
    // line before is cut off by the next.
    params.channel = params.keep_channel ? 0 : params.channel ? params.channel : event_channel;
    if (!params.keep_channel) audio::stop(audio::on_channel(params.channel));
    auto candidates = found->second;
    std::string& last = manager.last_char_sounds[std::string(event)];
    // The variant heard last is left out, so none comes twice in a row; a single one has to
    // repeat. At the first call `last` is empty.
    if (candidates.size() > 1) std::erase(candidates, last);
    const auto& name = candidates[engine::random_int(0, static_cast<int>(candidates.size()) - 1)];

    // An animation that is 1200 ms past the event drops a sound of 900 ms, while at 300 ms it
    // starts 300 ms in. A sound that can't be loaded has duration 0 and ends here too.
    if (params.sound_seek >= duration(name)) {
        utils::print_debug(tag, "Not playing event sound", name);
        return {};
    }
    // Set only now, so that a dropped variant doesn't count as heard.
    last = name;
    return start(name, params, params.sound_seek);
}

engine::play_id buttonSound(float factor) {
    return start(find("button_sound") ? "button_sound" : "snd_generic", {.factor = factor});
}

void bg_music(std::string_view name, bool scene_set) {
    // The record is emptied at once, so a volume change during the fade no longer reaches the old
    // track.
    audio::fade_out(std::exchange(manager.music, {}).id, music_fade);
    if (scene_set) {
        band().start();
        band().play(name);
        return;
    }
    band().play({});
    if (name.empty()) return;
    // Tracks alternate between 10 and 11, because the old one still needs its channel for the 1250
    // ms in which both are heard.
    manager.music = start_loop(name, manager.music_channel == 10 ? 11 : 10, manager.music_volume);
    // A track that failed to start doesn't count, and the next one tries the same channel.
    if (manager.music.id) manager.music_channel = manager.music.id.channel;
}

void ambient_sound(std::string_view name) {
    audio::fade_out(manager.ambient.id, music_fade);
    // Started even while sound is off, then at volume 0. It isn't noted in `effects`, so
    // `toggle_sound` looks for it separately.
    manager.ambient = name.empty() ? played{} : start_loop(name, 0, manager.sound_volume);
}

void init_bg_instruments(bool on) {
    if (on) band().start();
    else band().end();
}

void bg_instruments(std::string_view scene) { band().play(scene); }

// Without `save` only the heard volume changes and the player's stored one stays, which
// `toggle_music` relies on.
void set_volumes(kind which, std::optional<float> volume, bool save) {
    const float wanted = volume.value_or(wanted_volume(which));
    if (save) {
        (which == kind::music ? session.music_volume : session.sound_volume) = wanted;
        utils::saveSession();
    }
    if (which == kind::music) {
        manager.music_volume = wanted;
        band().set_volume(wanted);
        audio::set_volume(manager.music.id, manager.music.base_volume * wanted);
        announce("music", session.music, wanted, "volume");
    } else {
        manager.sound_volume = wanted;  // of what starts from now on
        announce("sounds", session.sound, wanted, "volume");
    }
}

void set_volume(engine::play_id id, float factor) {
    // Ignores a play whose channel has passed to another, and the ambient loop, which has no slot
    // here.
    if (!id || manager.effects[id.channel].id != id) return;
    played& effect = manager.effects[id.channel];
    // The factor applies to the sound's own volume, not to the last result: 0.5 given twice
    // remains half.
    effect.base_volume = effect.def->volume * factor;
    audio::set_volume(id, effect.base_volume * manager.sound_volume);
}

float get_original_volume(std::string_view name) {
    const auto* def = find(name);
    return def && session.sound ? def->volume * manager.sound_volume : 0;
}

bool toggle_sound(bool state) {
    manager.sound_volume = state ? wanted_volume(kind::sound) : 0;
    // Begins above the reserved channels, so music and instruments are untouched.
    for (int channel = reserved_channels + 1; channel <= audio::channels; ++channel) {
        const auto id = audio::on_channel(channel);
        if (!id) continue;
        const auto& effect = id == manager.ambient.id ? manager.ambient : manager.effects[channel];
        // Endless loops run on with the new volume, 0 when off, since nobody would start them
        // again at switching on; other sounds are stopped.
        if (effect.id == id && effect.endless) audio::set_volume(id, effect.base_volume * manager.sound_volume);
        else if (!state) audio::stop(id);
    }
    session.sound = state;
    utils::saveSession();
    announce("sounds", state, manager.sound_volume, "state");
    return state;
}

bool toggle_music(bool state) {
    // Set before `set_volumes`, whose event already tells the new state. Listeners get two events,
    // "volume" and then "state".
    session.music = state;
    // Not saved as the volume: with 0.35 stored, switching off plays at 0 and switching on returns
    // to 0.35.
    set_volumes(kind::music, state ? wanted_volume(kind::music) : 0);
    utils::saveSession();
    announce("music", state, manager.music_volume, "state");
    return state;
}

void setPitch(engine::play_id id, float pitch) {
    if (tavrin_settings.allow_pitch) audio::set_pitch(id, pitch);
}

void stop(bool effects_only) {
    // Effects only means from channel 12 up, which includes the ambient loop.
    for (int channel = effects_only ? reserved_channels + 1 : 1; channel <= audio::channels; ++channel) {
        audio::stop(audio::on_channel(channel));
    }
}

void destroy() {
    band().end();
    // Everything is stopped before its file is unloaded.
    stop();
    for (const auto& [name, def] : sounds_def()) audio::unload(def.filename);
    // The volumes are 0 after this, so `load` is needed before effects or music can be heard
    // again.
    manager = {};
}

}  // namespace sounds
