// The music room's piano, for as many fingers as there are. Five buttons each play a song and then teach it.
#pragma once

#include "game/minigames/common/minigame.hpp"

namespace piano {
class keyboard;
class teacher;
}  // namespace piano

class piano_game : public minigame {
public:
    piano_game();

    void shown() override { start_hint_buttons(); }
    std::string play_time_key() const override { return "music_mg_piano"; }
    const char* kind() const override { return "piano_game"; }

private:
    void add_keyboard();
    void add_teacher();
    void add_song_buttons();
    void start_hint_buttons();                   // a light runs over them

    void earn(double fraction);
    void touch_song(int button);
    void light(int button);                      // that one alone; 0: none

    engine::ref<piano::keyboard> keys_;
    engine::ref<piano::teacher> teacher_;
    int song_ = 0;                               // the button whose song is played or taught; 0: none
    double accumulated_ = 0, last_pressed_ = 0;  // reward; when, on the game clock
};
