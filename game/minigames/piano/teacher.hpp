// Plays a song on the keyboard, and then teaches it: it points to the keys of each note and waits until the player has
// pressed one of them.
#pragma once

#include "game/minigames/piano/keyboard.hpp"
#include "game/minigames/piano/songs.hpp"

namespace piano {

class teacher : public game_object {
public:
    explicit teacher(keyboard& keys);

    engine::callback<void()> asked;              // for a note
    engine::callback<void()> finished;           // the player has played it all
    void start(const song& song);
    void stop();
    const char* kind() const override { return "teacher"; }

private:
    void demonstrate();
    void teach();

    keyboard& keys_;
    const song* song_ = nullptr;
    std::size_t next_ = 0;                       // note
};

}  // namespace piano
