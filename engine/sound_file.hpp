// A sound file, looked at once. A short one is decoded whole, in the background, and shared by all that play it, until its
// samples have to make room for others; a long one is read piece by piece while it plays, and costs hardly any memory.
#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <future>
#include <memory>
#include <string>
#include <vector>

#include <AL/al.h>

struct OggVorbis_File;

namespace engine {

// Reads stereo samples; a single channel is doubled, so that both ears hear it as it was made.
class sound_reader {
public:
    explicit sound_reader(const std::filesystem::path& file);  // throws when it isn't a sound
    ~sound_reader();

    std::int64_t frames() const { return frames_; }
    int rate() const { return rate_; }
    void seek(std::int64_t frame);
    std::vector<std::int16_t> read(std::int64_t frames);       // fewer at the end

private:
    std::unique_ptr<OggVorbis_File> file_;
    std::int64_t frames_ = 0;
    int rate_ = 0, channels_ = 0;
};

class sound_file {
public:
    explicit sound_file(std::filesystem::path file);
    ~sound_file();
    sound_file(const sound_file&) = delete;
    sound_file& operator=(const sound_file&) = delete;

    const std::filesystem::path path;
    std::int64_t frames = 0;
    int rate = 0;
    bool streamed = false;

    double duration() const { return frames * 1000.0 / rate; }  // ms
    std::size_t bytes() const { return bytes_; }                // that its samples take in memory now
    static std::size_t bytes_of_all();
    void decode();                                              // in the background, unless they are there
    ALuint buffer();                                            // waits for that; not for a streamed one
    void release();                                             // while nobody plays it

private:
    std::future<std::vector<std::int16_t>> decoding_;
    ALuint buffer_ = 0;
    std::size_t bytes_ = 0;
};

}  // namespace engine
