// Writes down what a player would hear, as a WAV file: the driver's game plays unheard, as fast as the machine allows.
#pragma once

#include <cstdint>
#include <fstream>
#include <string>

class sound_recording {
public:
    explicit sound_recording(const std::string& file);
    ~sound_recording();
    sound_recording(const sound_recording&) = delete;

    bool writes() const { return file_.good(); }

private:
    void write_header();
    std::ofstream file_;
    std::uint32_t bytes_ = 0;                  // of sound
};
