#include "game/minigames/crossy/field_sound.hpp"

#include "game/frame/sounds.hpp"

namespace crossy {

field_sound::~field_sound() { engine::audio::fade_out(playing_, fade_out); }

// What passes by far away takes no channel; an endless sound may still come near.
void field_sound::start(std::string_view name, int distance, int loops) {
    if (loops >= 0 && range_.at(distance) == 0) return;
    playing_ = sounds::play_sound(name, {.factor = range_.at(distance), .loops = loops, .fade_in = fade_in});
}

void field_sound::hear_from(int distance) { sounds::set_volume(playing_, range_.at(distance)); }

}  // namespace crossy
