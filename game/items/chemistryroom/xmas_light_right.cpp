/*
 * Lets two light parts glow by turns without end: one fades out in 750 ms while the other rises to
 * 0.75 in 1000 ms, and then they change places.
 */
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/rooms/room_item.hpp"

namespace chemistryroom {

namespace {

void take_turns(room_item& lights, const std::string& rising, const std::string& falling) {
    const engine::easing shape = engine::easings::in_sine;
    lights.create_transition(falling, lights.part(falling), {.alpha = 0, .time = 750, .shape = shape});
    lights.create_transition(rising, lights.part(rising), {.alpha = 0.75f, .time = 1000, .shape = shape,
                                                           .on_complete = [&lights, rising, falling] {
                                                               // The names are captured as copies, since the
                                                               // references need not outlast the call that started
                                                               // the fade.
                                                               take_turns(lights, falling, rising);
                                                           }});
}

}  // namespace

void add_xmas_light_right_functions(room_item& lights) {
    take_turns(lights, "lights_add_2", "lights_add_1");
}

}  // namespace chemistryroom
