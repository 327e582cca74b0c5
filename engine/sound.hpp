// 32 numbered channels. A play has an id that outlives its channel number: an outdated id stops nobody else's sound.
// Loops started in one call stay in step to the sample, whatever is faded in between.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/life.hpp"

namespace engine {

struct play_id {
    int channel = 0;            // 1 to 32; 0: nothing was free
    unsigned serial = 0;
    explicit operator bool() const { return channel > 0; }
    bool operator==(const play_id&) const = default;
};

struct play_options {
    int channel = 0;            // 0: the first free one that isn't reserved
    int loops = 0;              // after the first time; -1: without end
    float volume = 1;
    float pitch = 1;
    double fade_in = 0;         // ms
    double offset = 0;          // ms into the sound
    ref<mortal> owner = {};     // the callback dies with it; the sound doesn't
    std::function<void(bool completed)> on_complete = {};  // also after a stop or fade-out: false
};

namespace audio {
constexpr int channels = 32;
void reserve(int first_channels);

bool load(std::string_view file);           // "sounds/…"; false: no such sound
void unload(std::string_view file);
double duration(std::string_view file);     // ms

play_id play(std::string_view file, play_options options = {});
std::vector<play_id> play_together(const std::vector<std::pair<std::string, play_options>>& sounds);

void stop(play_id id);
void pause(play_id id);
void resume(play_id id);
void fade_out(play_id id, double ms);                       // to silence, then stops
void fade(play_id id, float volume, double ms);             // plays on, also at 0
void set_volume(play_id id, float volume);
float volume(play_id id);
void set_pitch(play_id id, float pitch);
void seek(play_id id, double ms);
double position(play_id id);                                // ms
bool playing(play_id id);
bool paused(play_id id);
play_id on_channel(int channel);                            // what plays there now
int free_channel();                                         // 0: none
void pause_all();
void resume_all();
}  // namespace audio

}  // namespace engine
