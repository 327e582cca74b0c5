#include "game/minigames/crossy/field_sound.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"

namespace crossy {

field_sound::~field_sound() { engine::audio::fade_out(playing_, fade_out); }

void field_sound::start(std::string_view name, int distance, int loops) {
    name_ = name, loops_ = loops, since_ = engine::clock::game_ms();
    hear_from(distance);
}

// What is far away takes no channel. Once near, it is heard from where it has got to.
void field_sound::hear_from(int distance) {
    const float factor = range_.at(distance);
    if (playing_) return sounds::set_volume(playing_, factor);
    if (name_.empty() || factor == 0) return;
    const double past = engine::clock::game_ms() - since_, length = sounds::duration(name_);
    if (loops_ == 0 && past >= length) return;
    playing_ = sounds::play_sound(name_, {.factor = factor, .loops = loops_, .fade_in = fade_in});
    if (past > 0) engine::audio::seek(playing_, std::fmod(past, length));
}

}  // namespace crossy
