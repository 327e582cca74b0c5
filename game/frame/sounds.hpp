// Plays every sound of the game by its name: effects, the ambient loop of a room, music tracks, and the nine
// instruments that run all the time and of which each room lets some be heard. Keeps the player's switches and volumes.
//
// Channels 1 to 9 belong to the instruments, 10 and 11 to music tracks in turn, 12 to 32 to everything else.
// Each change of a switch or volume is told by the global event "sound_settings" {mode, state, volume, change}.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/sound.hpp"

namespace sounds {

struct sound_def {
    std::string filename;                   // "sfx/general/button_sound.ogg"
    float volume = 1;
};

struct play_params {
    float factor = 1;                       // of the sound's own volume
    int loops = 0;                          // further times; -1: without end, started even while sound is off
    double fade_in = 0;                     // ms
    int channel = 0;                        // 0: a free one
    bool force = false;                     // also while sound is off
    std::optional<engine::ref<engine::mortal>> owner = {};  // of the callback
    std::function<void(bool completed)> on_complete = {};   // false: it was stopped or faded out
};

struct event_params : play_params {
    bool keep_channel = false;              // true: a free one; false: `channel` (32 when 0), whose sound is stopped
    double sound_seek = 0;                  // ms that the animation has run past the event
};

void load();                                // once, after the session

const std::map<std::string, sound_def, std::less<>>& sounds_def();  // all, by name
const sound_def* find(std::string_view name);               // null: the game has no such sound
bool load_sound(std::string_view name);                     // once; false: it can't be played
void preload_sounds(const std::vector<std::string>& names);
void preload_sounds();                                      // all
double duration(std::string_view name);                     // ms; loads it

engine::play_id play_sound(std::string_view name, play_params params = {});

// Loops without end, silent at first and also while sound is off, in step to the sample with each other and with one
// that plays already. A sound that the game hasn't got has an empty id.
std::vector<engine::play_id> play_in_step(const std::vector<std::string>& names, engine::play_id with = {});

// Sounds that must not overlap: the caller keeps the play in a field of its own.
engine::play_id stop_play_sound(engine::play_id& held, std::string_view name, float factor = 1, double fade = 100);
engine::play_id play_full_sound(engine::play_id& held, std::string_view name);  // nothing while the held one plays

engine::play_id play_event_sound(std::string_view event, event_params params = {});
engine::play_id buttonSound(float factor = 1);

void bg_music(std::string_view name = {}, bool scene_set = false);  // a track, or the instruments of a scene
void ambient_sound(std::string_view name = {});
void init_bg_instruments(bool on);
void bg_instruments(std::string_view scene = {});           // without a scene all fall silent

enum class kind { music, sound };
void set_volumes(kind which, std::optional<float> volume = {}, bool save = false);
void set_volume(engine::play_id id, float factor);
float get_original_volume(std::string_view name);
bool toggle_sound(bool state);                              // the new switch
bool toggle_music(bool state);
void setPitch(engine::play_id id, float pitch = 1);

void stop(bool effects_only = false);
void check_sounds();                                        // debug builds: files against names, to the debug log
void destroy();

}  // namespace sounds
