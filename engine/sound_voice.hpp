// One sound being played: an OpenAL source, fed from a decoded file or piece by piece from a streamed one.
// Places are counted in samples of the file, whatever the pitch and however often it has gone round.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include <AL/al.h>

#include "engine/sound_file.hpp"

namespace engine {

class sound_voice {
public:
    sound_voice(std::shared_ptr<sound_file> file, int loops);  // loops: after the first time; -1: without end
    ~sound_voice();
    sound_voice(const sound_voice&) = delete;
    sound_voice& operator=(const sound_voice&) = delete;

    static void start(const std::vector<sound_voice*>& voices);  // at the same sample

    void pause();
    void resume();
    void set_gain(float gain);
    void set_pitch(float pitch);
    void seek(std::int64_t frame);
    std::int64_t position() const;
    void refill();                                             // a streamed one needs it several times a second
    bool ended() const;
    const sound_file& file() const { return *file_; }

private:
    struct piece {
        ALuint buffer;
        std::int64_t first;                                    // its place in the file
    };

    bool fill(ALuint buffer);
    void restart_stream(std::int64_t frame);

    std::shared_ptr<sound_file> file_;
    ALuint source_ = 0;
    int loops_;                                                // left, of a streamed one
    std::unique_ptr<sound_reader> reader_;
    std::int64_t next_ = 0;                                    // where the reader stands
    std::vector<piece> queue_;                                 // oldest first
    bool started_ = false, paused_ = false;
};

}  // namespace engine
