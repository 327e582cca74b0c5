#include "game/items/common/blind.hpp"
#include "game/items/wardrobe/wardrobe.hpp"

namespace wardrobe {

// It follows the finger up and down, and settles with a little bounce.
void add_shutter_functions(room_item& shutter) {
    blind& cloth = shutter.own<blind>(shutter, *shutter.layer("shutter"), blind::reach{.raised = 0, .lowered = 150});
    shutter.touch_must_end = true;
    shutter.on_touch = [&cloth](const item_event& event) { cloth.touched(event); };
}

}  // namespace wardrobe
