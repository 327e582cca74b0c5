#include "game/frame/utils/helpers.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

void add_slower_pos_slide_functions(room_item& strip) {
    const float from = strip.x + strip.properties.value("min_pos", -20.0f);
    const float to = strip.x + strip.properties.value("max_pos", 20.0f);
    strip.pos_update = [&strip, from, to](float fraction) { strip.x = lerp(from, to, fraction); };
}

}  // namespace gym
