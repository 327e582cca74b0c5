// The music of the rooms: nine loops that start in the same moment and play for the whole run, most of them unheard.
// A scene fades its own in; its guests come and go by themselves, and at Christmas sleigh and maracas take turns.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/sound.hpp"
#include "engine/timers.hpp"

namespace sounds {

class instruments : public engine::mortal {
public:
    static std::vector<std::string> loops();  // the sounds of all nine, in the order of their channels
    bool running() const { return !players_.empty(); }
    void start();
    void end();
    void play(std::string_view scene);      // one without instruments silences all
    void set_volume(float volume);          // the player's, of all music

private:
    struct player {
        engine::play_id id;
        float base_volume = 1;
        bool heard = false;
    };
    struct scene_set {
        std::vector<std::string> main, optional;
        float volume = 1;                   // where few play, each is louder
    };

    static const scene_set* set_of(std::string_view scene);
    void hear(player& who, bool heard, double ms);
    float volume_of(const player& who) const;
    void invite_a_guest();
    void sleigh_bells();

    std::map<std::string, player, std::less<>> players_;
    const scene_set* set_ = nullptr;
    engine::timer optional_sounds_timer_, christmas_sounds_timer_;
    float volume_ = 1;
};

}  // namespace sounds
