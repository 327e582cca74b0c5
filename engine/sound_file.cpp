/*
 * Reads Ogg Vorbis files as 16-bit stereo and keeps the samples of short ones in an OpenAL buffer.
 * A sound_file opens its file once for length and rate, which decide whether it is to be streamed.
 * For a short one, decode starts a background task with a reader of its own, buffer waits for the
 * result and hands it to OpenAL, and release takes it all back, after which decode can begin anew.
 */
#include "engine/sound_file.hpp"

#include <stdexcept>
#include <utility>

#include <vorbis/vorbisfile.h>

namespace engine {

namespace {
constexpr double longest_decoded = 10;  // s
std::size_t bytes_in_memory = 0;                    // bytes
}

sound_reader::sound_reader(const std::filesystem::path& file) : file_(std::make_unique<OggVorbis_File>()) {
    if (ov_fopen(file.c_str(), file_.get()) != 0) throw std::runtime_error("not a sound: " + file.string());
    const vorbis_info* info = ov_info(file_.get(), -1);
    channels_ = info->channels;
    rate_ = static_cast<int>(info->rate);
    frames_ = ov_pcm_total(file_.get(), -1);
    if (channels_ > 2 || frames_ <= 0) {
        // The destructor doesn't run when the constructor throws, so the file is closed by hand.
        ov_clear(file_.get());
        throw std::runtime_error("neither mono nor stereo, or empty: " + file.string());
    }
}

sound_reader::~sound_reader() { ov_clear(file_.get()); }

void sound_reader::seek(std::int64_t frame) { ov_pcm_seek(file_.get(), frame); }

std::vector<std::int16_t> sound_reader::read(std::int64_t frames) {
    std::vector<std::int16_t> samples(frames * 2);
    std::int64_t done = 0;
    // ov_read gives as much as it likes, often less than asked for, so it is called until enough
    // is there or the file ends.
    while (done < frames) {
        int section = 0;
        auto* to = reinterpret_cast<char*>(samples.data() + done * 2);
        long bytes = ov_read(file_.get(), to, static_cast<int>((frames - done) * 2 * channels_), 0, 2, 1, &section);
        if (bytes <= 0) {  // the end; a damaged stretch reads as the end too
            break;
        }
        std::int64_t got = bytes / 2 / channels_;
        if (channels_ == 1) {
            // Spreads the single channel out from the back: a b c becomes a a b b c c in place.
            // From the front, the second a would overwrite b before it was read.
            for (std::int64_t i = got - 1; i >= 0; --i) {
                samples[(done + i) * 2 + 1] = samples[(done + i) * 2] = samples[done * 2 + i];
            }
        }
        done += got;
    }
    samples.resize(done * 2);
    return samples;
}

sound_file::sound_file(std::filesystem::path file) : path(std::move(file)) {
    const sound_reader reader(path);
    frames = reader.frames();
    rate = reader.rate();
    // At 44100 Hz the limit is 441000 frames; a sound of exactly that length is still decoded
    // whole.
    streamed = frames > longest_decoded * rate;
}

sound_file::~sound_file() { release(); }

std::size_t sound_file::bytes_of_all() { return bytes_in_memory; }

void sound_file::decode() {
    if (streamed || bytes_) return;
    // Counted before the samples exist, four bytes a frame; a `bytes_` other than 0 also keeps a
    // second decoding from starting.
    bytes_in_memory += bytes_ = frames * 2 * sizeof(std::int16_t);
    decoding_ = std::async(std::launch::async, [this] { return sound_reader(path).read(frames); });
}

ALuint sound_file::buffer() {
    if (!buffer_) {
        decode();
        auto samples = decoding_.get();
        alGenBuffers(1, &buffer_);
        alBufferData(buffer_, AL_FORMAT_STEREO16, samples.data(), static_cast<ALsizei>(samples.size() * 2), rate);
    }
    return buffer_;
}

void sound_file::release() {
    // Dropping the future of a std::async task waits for its end, so the task can't outlive the
    // object whose path it reads.
    decoding_ = {};
    if (buffer_) alDeleteBuffers(1, &buffer_);
    buffer_ = 0;
    bytes_in_memory -= std::exchange(bytes_, 0);
}

}  // namespace engine
