#include "engine/sound_device.hpp"

#include <chrono>
#include <stdexcept>
#include <string>
#include <utility>

#include <AL/al.h>
#include <AL/alext.h>
#include <SDL2/SDL_audio.h>
#include <alsa/error.h>
#include <pulse/error.h>
#include <pulse/simple.h>

#include "engine/sound_voice.hpp"

namespace engine {

namespace {
constexpr int rate = 44100;                     // that of all sounds: nothing is resampled
constexpr float gain = 2.6f;                    // as loud as other games; the limiter takes the peaks
constexpr double between_looks = 3000;          // ms; an output may come back at any time

template <class F>
F extension(const char* name) {
    auto* found = reinterpret_cast<F>(alcGetProcAddress(nullptr, name));
    if (!found) throw std::runtime_error(std::string("OpenAL lacks ") + name);
    return found;
}

void render(ALCdevice* mixer, float* samples, int frames) {
    static const auto mix = extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    mix(mixer, samples, frames);
}

// No output is no error, and it is looked for again and again.
void keep_quiet(const char*, int, const char*, int, const char*, ...) {}

// SDL would fall over a sound server whose last output has been pulled out.
bool server_has_no_output() {
    const pa_sample_spec any{PA_SAMPLE_S16LE, rate, 2};
    int error = 0;
    if (auto* probe = pa_simple_new(nullptr, "", PA_STREAM_PLAYBACK, nullptr, "", &any, nullptr, nullptr, &error))
        pa_simple_free(probe);
    return error == PA_ERR_NOENTITY;
}

// It waits to be switched on. Whoever serves the sound may have changed since the last time.
SDL_AudioDeviceID open_output(ALCdevice* mixer) {
    if (server_has_no_output() || SDL_AudioInit(nullptr) != 0) return 0;
    SDL_AudioSpec wanted{};
    wanted.freq = rate, wanted.format = AUDIO_F32SYS, wanted.channels = 2, wanted.samples = 1024;
    wanted.userdata = mixer;
    wanted.callback = [](void* mixer, Uint8* to, int bytes) {
        render(static_cast<ALCdevice*>(mixer), reinterpret_cast<float*>(to), bytes / int(2 * sizeof(float)));
    };
    return SDL_OpenAudioDevice(nullptr, false, &wanted, nullptr, 0);
}
}  // namespace

sound_device::sound_device(bool audible) : audible_(audible) {
    mixer_ = extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr);
    const ALCint wanted[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
                             ALC_FREQUENCY, rate, ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    context_ = alcCreateContext(mixer_, wanted);
    if (!context_) throw std::runtime_error("OpenAL gives no context");
    alcMakeContextCurrent(context_);
    alListenerf(AL_GAIN, gain * sound_voice::loudest);
    if (!audible_) return;
    snd_lib_error_set_handler(keep_quiet);
    change_output(true);
}

sound_device::~sound_device() {
    if (audible_) {
        change_output(false);
        change_.wait();
    }
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context_);
    alcCloseDevice(mixer_);
}

// In the background and one after the other, since a sound server may take its time to answer.
void sound_device::change_output(bool wanted) {
    if (output_) SDL_PauseAudioDevice(std::exchange(output_, 0), true);
    change_ = std::async(std::launch::async, [before = std::move(change_), wanted, mixer = mixer_] {
        if (before.valid()) before.wait();
        SDL_AudioQuit();
        return wanted ? open_output(mixer) : 0;
    });
    next_look_ = between_looks;
}

// An output that was pulled out, or whose server has ended, is looked for again.
bool sound_device::has_output(double ms) {
    if (change_.valid()) {
        if (change_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
        output_ = change_.get();
        if (output_) SDL_PauseAudioDevice(output_, false);
    }
    if (output_ && SDL_GetAudioDeviceStatus(output_) != SDL_AUDIO_STOPPED) return true;
    next_look_ -= ms;
    if (output_ || next_look_ <= 0) change_output(true);
    return false;
}

void sound_device::play(double ms) {
    if (audible_ && has_output(ms)) return;
    owed_ += ms * rate / 1000;
    const auto frames = static_cast<int>(owed_);
    owed_ -= frames;
    unheard_.resize(frames * 2);
    render(mixer_, unheard_.data(), frames);
    if (listener) listener(unheard_);
}

void sound_device::pause(bool flag) {
    if (std::exchange(paused_, flag) != flag && audible_) change_output(!flag);
}

}  // namespace engine
