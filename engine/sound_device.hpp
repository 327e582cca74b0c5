// Where the sounds go: the system's output, or a device of its own that plays in silence as far as it is told to.
// The second serves tests, the driver and computers without sound: positions and ends of sounds depend on it alone.
#pragma once

#include <vector>

#include <AL/alc.h>

namespace engine {

class sound_device {
public:
    explicit sound_device(bool real);
    ~sound_device();
    sound_device(const sound_device&) = delete;
    sound_device& operator=(const sound_device&) = delete;

    void play(double ms);                       // only the silent one waits for this
    void pause(bool flag);                      // as a whole
    bool paused() const { return paused_; }

private:
    ALCdevice* device_ = nullptr;
    ALCcontext* context_ = nullptr;
    bool silent_ = false, paused_ = false;
    double owed_ = 0;                           // part of a sample
    std::vector<float> unheard_;
};

}  // namespace engine
