/*
 * Wraps one OpenAL source and hides whether its sound lies in memory or is streamed. A short sound
 * gets the file's shared buffer; a streamed one owns a few buffers that go round: refill takes
 * back those that were played, and fill loads them with what comes next and queues them again.
 * `queue_` mirrors the source's own queue and notes where in the file each piece begins, from
 * which position is worked out. Once a stream has nothing more to queue, its source runs out and
 * stops, which is what ended reports.
 */
#include "engine/sound_voice.hpp"

#include <algorithm>
#include <utility>

#include <AL/alext.h>

namespace engine {

namespace {
constexpr int pieces = 4;
// Four pieces last 1.6 s at normal pitch, and half as long at pitch 2.
constexpr double piece_seconds = 0.4;  // all together outlast the longest stall that a room's loading may cause
}  // namespace

sound_voice::sound_voice(std::shared_ptr<sound_file> file, int loops) : file_(std::move(file)), loops_(loops) {
    alGenSources(1, &source_);
    alSourcei(source_, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // as it was made: no place in space
    if (file_->streamed) {
        reader_ = std::make_unique<sound_reader>(file_->path);
        restart_stream(0);
    } else if (loops < 0) {
        alSourcei(source_, AL_BUFFER, static_cast<ALint>(file_->buffer()));
        alSourcei(source_, AL_LOOPING, AL_TRUE);
    } else {
        // The same buffer is queued once for each time it is heard: 2 loops make 3 entries.
        std::vector<ALuint> times(loops + 1, file_->buffer());
        alSourceQueueBuffers(source_, static_cast<ALsizei>(times.size()), times.data());
    }
}

sound_voice::~sound_voice() {
    // The source goes first, as OpenAL doesn't delete a buffer that is still attached to one.
    // `queue_` holds only buffers of a stream; the shared one belongs to the file.
    alDeleteSources(1, &source_);
    for (const piece& one : queue_) alDeleteBuffers(1, &one.buffer);
}

void sound_voice::start(const std::vector<sound_voice*>& voices) {
    std::vector<ALuint> sources;
    for (sound_voice* voice : voices) {
        voice->started_ = true;
        sources.push_back(voice->source_);
    }
    // A single call for all sources is what makes them begin together; one call for each could let
    // the mixer run in between.
    alSourcePlayv(static_cast<ALsizei>(sources.size()), sources.data());
}

void sound_voice::pause() {
    if (!std::exchange(paused_, true)) alSourcePause(source_);
}

void sound_voice::resume() {
    if (std::exchange(paused_, false)) alSourcePlay(source_);
}

void sound_voice::set_gain(float gain) { alSourcef(source_, AL_GAIN, std::max(0.0f, gain)); }

// OpenAL accepts only pitches above 0.
void sound_voice::set_pitch(float pitch) { alSourcef(source_, AL_PITCH, std::max(0.01f, pitch)); }

void sound_voice::seek(std::int64_t frame) {
    frame = std::clamp<std::int64_t>(frame, 0, file_->frames - 1);
    if (reader_) {
        restart_stream(frame);
        return;
    }
    ALint offset = 0;  // of all times that it is queued
    alGetSourcei(source_, AL_SAMPLE_OFFSET, &offset);
    // Keeps the round it is in and changes only the place within it: with 1000 frames a round,
    // offset 2300 and frame 50 lead to 2050.
    alSourcei(source_, AL_SAMPLE_OFFSET, static_cast<ALint>(offset - offset % file_->frames + frame));
}

std::int64_t sound_voice::position() const {
    ALint offset = 0;
    alGetSourcei(source_, AL_SAMPLE_OFFSET, &offset);
    // The offset counts from the oldest buffer still queued. A piece may run over the end of the
    // file, hence the remainder: in 500000 frames, a piece from 495000 with offset 7000 is at
    // 2000.
    return ((queue_.empty() ? 0 : queue_.front().first) + offset) % file_->frames;
}

// The next piece of the file; at its end it goes on from the start within the same piece, so that no loop has a seam.
bool sound_voice::fill(ALuint buffer) {
    const auto wanted = static_cast<std::int64_t>(piece_seconds * file_->rate);
    const std::int64_t first = next_;
    std::vector<std::int16_t> samples;
    while (static_cast<std::int64_t>(samples.size()) < wanted * 2) {
        auto more = reader_->read(wanted - static_cast<std::int64_t>(samples.size()) / 2);
        next_ += static_cast<std::int64_t>(more.size()) / 2;
        samples.insert(samples.end(), more.begin(), more.end());
        if (more.empty()) {
            // With `next_` at 0 nothing has come since the start of the file, and going back once
            // more would never end.
            if (loops_ == 0 || next_ == 0) break;
            // Counts down to 0 but leaves -1, without end, as it is.
            loops_ -= loops_ > 0;
            // If 5000 frames of a wanted 17640 are left, the next read comes back empty, and the
            // other 12640 are taken from the start.
            reader_->seek(next_ = 0);
        }
    }
    if (samples.empty()) return false;
    alBufferData(buffer, AL_FORMAT_STEREO16, samples.data(), static_cast<ALsizei>(samples.size() * 2), file_->rate);
    alSourceQueueBuffers(source_, 1, &buffer);
    queue_.push_back({buffer, first});
    return true;
}

void sound_voice::restart_stream(std::int64_t frame) {
    // Stopping and detaching frees all buffers at once; OpenAL doesn't let a buffer be filled
    // while it is queued.
    alSourceStop(source_);
    alSourcei(source_, AL_BUFFER, 0);
    std::vector<ALuint> free(pieces);
    // Near the end of the file fewer pieces may be queued than usual, so the missing buffers are
    // made anew.
    for (std::size_t i = 0; i < free.size(); ++i) {
        if (i < queue_.size()) {
            free[i] = queue_[i].buffer;
        } else {
            alGenBuffers(1, &free[i]);
        }
    }
    queue_.clear();
    reader_->seek(next_ = frame);
    for (ALuint buffer : free) {
        if (!fill(buffer)) alDeleteBuffers(1, &buffer);
    }
    // A voice that has begun must not stay stopped, or it would count as ended; a paused one is
    // therefore played and halted again. In the constructor `started_` is still false, and start
    // does the playing.
    if (started_) {
        alSourcePlay(source_);
        if (paused_) alSourcePause(source_);
    }
}

void sound_voice::refill() {
    if (!reader_) return;
    ALint done = 0, state = 0;
    alGetSourcei(source_, AL_BUFFERS_PROCESSED, &done);
    alGetSourcei(source_, AL_SOURCE_STATE, &state);
    for (; done > 0; --done) {
        ALuint buffer = 0;
        alSourceUnqueueBuffers(source_, 1, &buffer);
        // OpenAL gives buffers back oldest first, so the front of `queue_` is the same piece; both
        // must be dropped together for position to stay right.
        queue_.erase(queue_.begin());
        if (!fill(buffer)) alDeleteBuffers(1, &buffer);
    }
    if (state == AL_STOPPED && !queue_.empty()) {  // a long stall: it goes on where it ran dry
        alSourcePlay(source_);
    }
}

// A source that hasn't been started, or is paused, is in another state and doesn't count as ended.
bool sound_voice::ended() const {
    ALint state = 0;
    alGetSourcei(source_, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED;
}

}  // namespace engine
