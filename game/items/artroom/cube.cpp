#include "engine/display/sprite.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

void add_cube_functions(room_item& cube) {
    cube.part<engine::sprite>("cube").set_frame(cube.params.data.value("frame", 1));
}

}  // namespace artroom
