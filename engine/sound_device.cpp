#include "engine/sound_device.hpp"

#include <stdexcept>

#include <AL/alext.h>

namespace engine {

namespace {
constexpr int rate = 44100;                     // that of all sounds: nothing is resampled in silence

template <class F>
F extension(ALCdevice* device, const char* name) {
    auto* found = reinterpret_cast<F>(alcGetProcAddress(device, name));
    if (!found) throw std::runtime_error(std::string("OpenAL lacks ") + name);
    return found;
}
}  // namespace

sound_device::sound_device(bool real) : device_(real ? alcOpenDevice(nullptr) : nullptr) {
    const ALCint wanted[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
                             ALC_FREQUENCY, rate, 0};
    silent_ = !device_;
    if (silent_) device_ = extension<LPALCLOOPBACKOPENDEVICESOFT>(nullptr, "alcLoopbackOpenDeviceSOFT")(nullptr);
    context_ = alcCreateContext(device_, silent_ ? wanted : nullptr);
    if (!context_) throw std::runtime_error("OpenAL gives no context");
    alcMakeContextCurrent(context_);
}

sound_device::~sound_device() {
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context_);
    alcCloseDevice(device_);
}

void sound_device::play(double ms) {
    if (!silent_) return;
    static const auto render = extension<LPALCRENDERSAMPLESSOFT>(device_, "alcRenderSamplesSOFT");
    owed_ += ms * rate / 1000;
    const auto samples = static_cast<int>(owed_);
    owed_ -= samples;
    unheard_.resize(samples * 2);
    render(device_, unheard_.data(), samples);
}

void sound_device::pause(bool flag) {
    paused_ = flag;
    if (!silent_) {
        extension<LPALCDEVICEPAUSESOFT>(device_, flag ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT")(device_);
    }
}

}  // namespace engine
