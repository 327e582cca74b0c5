// Where the sounds go: all are mixed here, and the system's output asks for the mixture as it needs it. While there is no
// output, or none is wanted, the mixture goes on unheard, as far as it is told to: positions and ends depend on it alone.
#pragma once

#include <functional>
#include <future>
#include <span>
#include <vector>

#include <AL/alc.h>

namespace engine {

class sound_device {
public:
    explicit sound_device(bool audible);
    ~sound_device();
    sound_device(const sound_device&) = delete;
    sound_device& operator=(const sound_device&) = delete;

    void play(double ms);                       // only the unheard mixture waits for this
    void pause(bool flag);                      // as a whole; the output is free for others meanwhile
    bool paused() const { return paused_; }

    std::function<void(std::span<const float>)> listener;  // gets what nobody else hears, left and right in turn

private:
    void change_output(bool wanted);
    bool has_output(double ms);

    ALCdevice* mixer_;
    ALCcontext* context_;
    bool audible_, paused_ = false;
    std::future<unsigned> change_;              // the output that is being opened; 0: there is none
    unsigned output_ = 0;
    double next_look_ = 0;                      // ms from now
    double owed_ = 0;                           // part of a sample
    std::vector<float> unheard_;
};

}  // namespace engine
