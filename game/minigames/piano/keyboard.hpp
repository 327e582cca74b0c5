// The keys under the player's fingers. Each finger sounds the key on which it lies and may glide on to the next. While
// the keyboard asks for keys, only these answer, and any of them sounds them all.
#pragma once

#include <deque>

#include "game/minigames/piano/piano_key.hpp"

namespace piano {

class keyboard : public game_object {
public:
    keyboard();

    engine::callback<void()> struck;             // each key, by a finger
    engine::callback<void()> answered;           // what was asked for was pressed

    void play(const std::vector<int>& keys, double ms);  // by itself, in colour
    void ask_for(const std::vector<int>& keys, double ms);
    void only_answer(bool flag);                 // what isn't asked for keeps still; both ways everything comes up
    const char* kind() const override { return "keyboard"; }

private:
    bool on_touch(const engine::touch_event& e);
    void put_down(int finger, engine::point at);
    void glide(int finger, engine::point at);
    void lift(int finger);
    void answer(int finger);

    piano_key* key_at(engine::point at) const;
    bool is_touched(const piano_key& key) const;
    void strike(piano_key& key, bool in_colour);
    void raise(piano_key& key);

    std::vector<engine::ref<piano_key>> keys_;
    std::map<int, std::vector<piano_key*>> held_;    // by each finger that is down
    std::deque<engine::play_id> ringing_;            // the newest last
    bool only_answers_ = false;
};

}  // namespace piano
