// 32 numbered channels. A play has an id that outlives its channel number: an outdated id stops nobody else's sound.
// Loops started in one call stay in step to the sample, whatever is faded in between.
#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/life.hpp"

namespace engine {

struct play_id {
    int channel = 0;            // 1 to 32; 0: nothing was free, or no such sound
    unsigned serial = 0;
    explicit operator bool() const { return channel > 0; }
    bool operator==(const play_id&) const = default;
};

struct play_options {
    int channel = 0;            // what plays there is stopped; 0: the first free one that isn't reserved
    int loops = 0;              // after the first time; -1: without end
    float volume = 1;
    float pitch = 1;
    double fade_in = 0;         // ms
    double offset = 0;          // ms into the sound
    std::optional<ref<mortal>> owner = {};  // the callback dies with it; the sound doesn't
    std::function<void(bool completed)> on_complete = {};  // also after a stop or fade-out: false
};

namespace audio {
constexpr int channels = 32;

// While there is no output, or none is wanted, sounds play unheard, in step with the game clock.
void start(bool audible);
void step(double ms);                       // fades, completions and, in silence, the playing itself
void end();
void listen(std::function<void(std::span<const float>)> listener);  // gets what plays unheard: left and right in turn

void reserve(int first_channels);

bool load(std::string_view file);           // "sfx/…"; false: no such sound. Decodes in the background
void unload(std::string_view file);         // what plays goes on
bool loaded(std::string_view file);
double duration(std::string_view file);     // ms; 0: not loaded

play_id play(std::string_view file, play_options options = {});
std::vector<play_id> play_together(const std::vector<std::pair<std::string, play_options>>& sounds);

// With an outdated id these do nothing and answer 0, false or "".
void stop(play_id id);
void pause(play_id id);
void resume(play_id id);
void fade_out(play_id id, double ms);                       // to silence, then stops; at once if it is paused
void fade(play_id id, float volume, double ms);             // plays on, also at 0
void set_volume(play_id id, float volume);
float volume(play_id id);                                   // as heard at this moment of a fade
void set_pitch(play_id id, float pitch);
void seek(play_id id, double ms);
double position(play_id id);                                // ms
bool playing(play_id id);                                   // and not paused
bool paused(play_id id);
std::string_view file(play_id id);

play_id on_channel(int channel);                            // what plays there now, paused or not
int free_channel();                                         // 0: none
void pause_all();                                           // everything stands still, each at its place
void resume_all();
}  // namespace audio

}  // namespace engine
