/*
 * Plays sounds on a fixed table of channels that belongs to one global mixer, created silent if
 * nobody has started it. A play prepares a voice on a channel and starts it; from then on step
 * drives everything, in slices that move the fades, let the device render, refill the voices and
 * collect those that have ended. Sounds that are cut off move to a list where they fade out unseen
 * by their channel. Completions are queued as sounds finish and called at the end of step, when
 * the table is no longer being walked through.
 */
#include "engine/sound.hpp"

#include <algorithm>
#include <array>
#include <map>
#include <memory>

#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/sound_device.hpp"
#include "engine/sound_file.hpp"
#include "engine/sound_voice.hpp"

namespace engine::audio {

namespace {

constexpr double longest_slice = 100;  // ms; streamed sounds and fades need attention this often

// A number on its way to another.
struct ramp {
    float value = 1, target = 1;
    double left = 0;  // ms

    void go(float to, double ms) {
        target = to;
        left = ms;
        if (ms <= 0) value = to;
    }
    // Each step covers ms / left of what remains, which gives a straight line: from 1 to 0 with
    // 100 ms left, 25 ms lead to 0.75, and the next 25 of the remaining 75 to 0.5. The last step
    // lands on the target exactly, without rounding errors.
    void advance(double ms) {
        value = ms < left ? value + (target - value) * static_cast<float>(ms / left) : target;
        left = std::max(0.0, left - ms);
    }
};

// `owned` tells a callback that never had an owner, which is called in any case, from one whose
// owner is gone, which is dropped.
struct completion {
    ref<mortal> owner;
    bool owned = false;
    std::function<void(bool)> call;
};

struct channel {
    unsigned serial = 0;
    std::string file;
    std::unique_ptr<sound_voice> voice;  // none: free
    ramp volume, swell;                  // what is asked for; fading in and out
    bool paused = false, ending = false;
    completion on_complete;
};

// Members are destroyed in reverse order, so voices let go of their buffers before the files
// delete them, and both do so while the device's OpenAL context still exists.
struct mixer {
    explicit mixer(bool real_device) : device(real_device) {}

    sound_device device;                 // outlives all that plays on it
    std::map<std::string, std::shared_ptr<sound_file>, std::less<>> files;
    std::array<channel, channels> table;
    std::vector<std::pair<std::unique_ptr<sound_voice>, double>> dying;  // faded out in so many ms, so as not to click
    std::vector<std::pair<completion, bool>> finished;
    int reserved = 0;
};

std::unique_ptr<mixer> running;

mixer& mix() {
    if (!running) start(false);
    return *running;
}

// An id counts only while its channel has a voice and the serial is still the same; prepare raises
// the serial with each new sound, which outdates the ids before it.
channel* find(play_id id) {
    if (id.channel < 1 || id.channel > channels) return nullptr;
    channel& one = mix().table[id.channel - 1];
    return one.voice && one.serial == id.serial ? &one : nullptr;
}

void hear(channel& one) { one.voice->set_gain(one.volume.value * one.swell.value); }

// Frees the channel at once. A sound that is cut off lives on in `dying` at gain 0, since the
// change of gain is only smoothed out while the source is still being mixed; one that has ended by
// itself has nothing left to play and is destroyed here. The callback is only queued, so it may
// start or stop sounds freely when step calls it.
void finish(channel& one, bool completed) {
    if (one.on_complete.call) mix().finished.emplace_back(std::move(one.on_complete), completed);
    if (!completed) {
        one.voice->set_gain(0);
        mix().dying.emplace_back(std::move(one.voice), 60);
    }
    one.voice.reset();
    one.on_complete = {};
}

// Ready to play, not started yet.
play_id prepare(std::string_view file, play_options& options) {
    int number = options.channel ? options.channel : free_channel();
    // Checked before anything is stopped: if the sound can't be loaded, what plays on the channel
    // goes on.
    if (number < 1 || number > channels || !load(file)) {
        return {};
    }
    channel& one = mix().table[number - 1];
    if (one.voice) finish(one, false);
    ++one.serial;
    one.file = file;
    one.voice = std::make_unique<sound_voice>(mix().files.find(file)->second, options.loops);
    one.volume = {options.volume, options.volume};
    one.swell = {options.fade_in > 0 ? 0.0f : 1.0f, 1, options.fade_in};
    one.paused = one.ending = false;
    one.on_complete = {options.owner, static_cast<bool>(options.owner), std::move(options.on_complete)};
    one.voice->set_pitch(options.pitch);
    // From ms to frames: 500 ms at 44100 Hz is frame 22050.
    if (options.offset > 0) one.voice->seek(static_cast<std::int64_t>(options.offset * one.voice->file().rate / 1000));
    hear(one);
    return {number, one.serial};
}

void advance(channel& one, double ms) {
    if (!one.voice || one.paused) return;
    // Looks at the fade before moving it on, so the slice in which it reaches 0 is still played,
    // and the sound is finished in the one after.
    if (one.ending && one.swell.left <= 0) {
        finish(one, false);
        return;
    }
    one.volume.advance(ms);
    one.swell.advance(ms);
    hear(one);
}

// The order matters. Gains are set before the device renders with them. Refilling comes before the
// question whether a voice has ended, because a stream that ran dry is stopped too until refill
// restarts it. A paused voice is halted only after rendering, so that its drop to gain 0 has been
// played.
void slice(double ms) {
    mixer& m = mix();
    if (m.device.paused()) return;
    for (channel& one : m.table) advance(one, ms);
    m.device.play(ms);
    for (channel& one : m.table) {
        if (!one.voice) continue;
        one.voice->refill();
        if (one.voice->ended()) finish(one, true);
        else if (one.paused) one.voice->pause();
    }
    // Time runs in whole slices here: with 16 ms each, 60 ms are used up after the fourth.
    std::erase_if(m.dying, [ms](auto& one) { return (one.second -= ms) <= 0; });
}

}  // namespace

void start(bool real_device) {
    // The old mixer has to be gone before the new one is built, so that two devices never exist
    // side by side.
    end();
    running = std::make_unique<mixer>(real_device);
}

void end() { running.reset(); }

void step(double ms) {
    // A long frame is cut up: 250 ms become slices of 100, 100 and 50.
    for (; ms > longest_slice; ms -= longest_slice) slice(longest_slice);
    slice(ms);
    // The list is taken out first, since a callback may finish further sounds; those are reported
    // by the next step.
    for (auto& [done, completed] : std::exchange(mix().finished, {})) {
        if (!done.owned || done.owner) {
            guarded("a sound's completion", [&] { done.call(completed); });
        }
    }
}

// Must lie between 0 and `channels`, as free_channel starts its search that far into the table.
void reserve(int first_channels) { mix().reserved = first_channels; }

bool load(std::string_view file) {
    auto& files = mix().files;
    if (files.contains(file)) return true;
    if (!files::exists(files::folder::resources, file)) return false;
    return guarded("loading a sound", [&] {
        files.emplace(file, std::make_shared<sound_file>(files::path(files::folder::resources, file)));
    });
}

// Only the map's share is given up; each voice holds its own, so the samples stay until the last
// of them is gone.
void unload(std::string_view file) {
    if (auto found = mix().files.find(file); found != mix().files.end()) mix().files.erase(found);
}

bool loaded(std::string_view file) { return mix().files.contains(file); }

double duration(std::string_view file) {
    auto found = mix().files.find(file);
    return found == mix().files.end() ? 0 : found->second->duration();
}

play_id play(std::string_view file, play_options options) {
    return play_together({{std::string(file), std::move(options)}}).front();
}

std::vector<play_id> play_together(const std::vector<std::pair<std::string, play_options>>& sounds) {
    std::vector<play_id> ids;
    std::vector<sound_voice*> voices;
    // The options are copied because prepare moves the callback out of them. There is one id for
    // each sound, in the same order, and an empty one where it failed; play relies on this when it
    // takes the front. If two name the same channel, the later cuts off the earlier, whose voice
    // is still alive in `dying` when all are started.
    for (auto [file, options] : sounds) {
        ids.push_back(prepare(file, options));
        if (channel* one = find(ids.back())) voices.push_back(one->voice.get());
    }
    sound_voice::start(voices);
    return ids;
}

void stop(play_id id) {
    if (channel* one = find(id)) finish(*one, false);
}

// Only marks and silences the channel; the next slice halts the voice. Until resume, advance
// passes it by, so its fades wait as well.
void pause(play_id id) {
    if (channel* one = find(id); one && !one->paused) {
        one->paused = true;
        one->voice->set_gain(0);         // a moment before it stands still, so as not to click
    }
}

// The gain stays 0 until the next slice sets it again from the two ramps.
void resume(play_id id) {
    if (channel* one = find(id); one && one->paused) {
        one->paused = false;
        one->voice->resume();
    }
}

void fade_out(play_id id, double ms) {
    channel* one = find(id);
    // A paused channel isn't advanced, so a fade on it would not get to its end.
    if (one && (one->paused || ms <= 0)) {
        finish(*one, false);
    } else if (one) {
        one->ending = true;
        // Starts from the present value, so a sound that is still fading in turns round without a
        // jump.
        one->swell.go(0, ms);
    }
}

void fade(play_id id, float volume, double ms) {
    if (channel* one = find(id)) {
        one->volume.go(volume, ms);
        hear(*one);
    }
}

void set_volume(play_id id, float volume) { fade(id, volume, 0); }

float volume(play_id id) {
    channel* one = find(id);
    return one ? one->volume.value * one->swell.value : 0;
}

void set_pitch(play_id id, float pitch) {
    if (channel* one = find(id)) one->voice->set_pitch(pitch);
}

void seek(play_id id, double ms) {
    if (channel* one = find(id)) one->voice->seek(static_cast<std::int64_t>(ms * one->voice->file().rate / 1000));
}

double position(play_id id) {
    channel* one = find(id);
    return one ? one->voice->position() * 1000.0 / one->voice->file().rate : 0;
}

bool playing(play_id id) {
    channel* one = find(id);
    return one && !one->paused;
}

bool paused(play_id id) {
    channel* one = find(id);
    return one && one->paused;
}

std::string_view file(play_id id) {
    channel* one = find(id);
    return one ? std::string_view(one->file) : std::string_view();
}

play_id on_channel(int number) {
    if (number < 1 || number > channels || !mix().table[number - 1].voice) {
        return {};
    }
    return {number, mix().table[number - 1].serial};
}

int free_channel() {
    const auto& table = mix().table;
    const auto is_free = [](const channel& one) { return !one.voice; };
    // With 4 channels reserved the search begins at index 4, which is channel 5.
    const auto found = std::find_if(table.begin() + mix().reserved, table.end(), is_free);
    return found == table.end() ? 0 : static_cast<int>(found - table.begin()) + 1;
}

// While the device is paused slice returns at once, so fades and dying sounds stand still too.
// Completions that are already queued are still delivered by step.
void pause_all() { mix().device.pause(true); }

void resume_all() { mix().device.pause(false); }

}  // namespace engine::audio
