// Two heroes on a pair of seats chat: one talks while the other listens, nods and laughs. Either of them begins when
// both are free; a new mode or a lift of one of them ends it for both.
#pragma once

#include "engine/life.hpp"

class hero;

class hero_talk {
public:
    explicit hero_talk(hero& hero) : hero_(hero) {}

    // At each step of a mode in which he may talk.
    enum class outcome { nothing, talks, waits };  // waits: for the other one, who is busy
    outcome check();

    void start(bool on);                   // true: at once, if both may
    void stop_other();                     // when this one turns to something else

private:
    hero* partner() const;
    bool is_free() const;                  // not eating, showing a thing or frozen
    void take_part(hero& with, bool speaks);

    hero& hero_;
    engine::ref<hero> other_;              // of the last chat
};
