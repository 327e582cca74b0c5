/*
 * Streams the samples that the engine hands to its listener straight into the file, behind a
 * header that is written twice: first with no sound counted, to take up its place, then in the
 * destructor with the final sizes.
 */
#include "game/devtools/driver/sound_recording.hpp"

#include "engine/sound.hpp"

sound_recording::sound_recording(const std::string& file) : file_(file, std::ios::binary) {
    write_header();
    engine::audio::listen([this](std::span<const float> samples) {
        file_.write(reinterpret_cast<const char*>(samples.data()), std::streamsize(samples.size_bytes()));
        bytes_ += std::uint32_t(samples.size_bytes());
    });
}

sound_recording::~sound_recording() {
    // Listening ends first: the listener must not write once the file position is back at the
    // start.
    engine::audio::listen({});
    file_.seekp(0);
    write_header();
}

void sound_recording::write_header() {
    constexpr std::uint32_t rate = 44100, frame = 2 * sizeof(float);
    const struct {
        char riff[4] = {'R', 'I', 'F', 'F'};
        // Counts what follows this field: 36 more bytes of header, then the sound.
        std::uint32_t rest;
        char wave[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
        std::uint32_t format_bytes = 16;
        std::uint16_t floats = 3, channels = 2;
        std::uint32_t frames_a_second = rate, bytes_a_second = rate * frame;
        std::uint16_t frame_bytes = frame, sample_bits = 32;
        char data[4] = {'d', 'a', 't', 'a'};
        std::uint32_t bytes;
    } header{.rest = 36 + bytes_, .bytes = bytes_};
    file_.write(reinterpret_cast<const char*>(&header), sizeof header);
}
