/*
 * Walks through a song twice with next_: demonstrate() plays it on a repeating timer that takes
 * each note's delay as its next interval, then teach() asks for one note at a time and goes on
 * when the keyboard reports an answer.
 */
#include "game/minigames/piano/teacher.hpp"

namespace piano {

namespace {
constexpr double before_next = 50;               // ms in which a key comes up, a hand bounces
}

teacher::teacher(keyboard& keys) : keys_(keys) {
    // Named "song" like the demonstration's timer, so stop() cancels this pending step too.
    keys_.answered = [this] { create_timer("song", 0, [this] { teach(); }); };
}

void teacher::start(const song& song) {
    song_ = &song, next_ = 0;
    keys_.only_answer(false);
    create_timer("song", 100, [this] { demonstrate(); }, 0);
}

void teacher::stop() {
    cancel_timer("song");
    keys_.only_answer(false);
}

void teacher::demonstrate() {
    const note& now = (*song_)[next_];
    // The last note is not played: reaching it begins the teaching.
    if (++next_ < song_->size()) {
        keys_.play(now.keys, 0.8 * (now.delay - before_next));
        return timers["song"].set_interval(now.delay);
    }
    next_ = 0;
    keys_.only_answer(true);
    teach();
}

void teacher::teach() {
    cancel_timer("song");
    while (next_ < song_->size() && (*song_)[next_].keys.empty()) ++next_;
    if (next_ == song_->size()) {
        stop();
        return finished();
    }
    const note& now = (*song_)[next_++];
    keys_.ask_for(now.keys, now.delay - before_next);
    asked();
}

}  // namespace piano
