// What is heard of the band: a loop for each instrument and the voice of whoever sings. All of them run together for as
// long as the room is there, most in silence, so that who joins in is in time. Their place in the song is the beat.
#pragma once

#include <string>
#include <vector>

#include "engine/sound.hpp"

namespace musicroom {

class band_sounds {
public:
    static constexpr double beat = 15'000.0 / 14;  // ms; a clip of one second lasts as long

    band_sounds();
    ~band_sounds();
    band_sounds(const band_sounds&) = delete;
    band_sounds& operator=(const band_sounds&) = delete;

    void play(const std::string& loop, bool on);  // of an instrument; those that have none are only seen
    void sing(int hero, bool on);              // one voice at a time: who steps up later sings along
    bool heard() const;                        // any of them

    double position() const;                   // ms into the song
    void mute(bool on);                        // all, for a while
    void follow_settings();                    // after the player has changed the volume of sounds

private:
    struct part {
        std::string sound;
        engine::play_id id;
        bool heard = false;
    };
    engine::play_id leader() const;            // a loop that gives the time; none when all channels were taken
    void balance(double ms) const;             // the fewer play, the louder each

    std::vector<part> loops_;
    part singer_;
    bool muted_ = false;
};

}  // namespace musicroom
