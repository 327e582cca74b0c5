/*
 * Sets the cube's sprite to the face in its data, or 1, and names the held skin after it.
 */
#include "engine/display/sprite.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

void add_cube_functions(room_item& cube) {
    const int face = cube.params.data.value("frame", 1);
    cube.part<engine::sprite>("cube").set_frame(face);
    cube.hold_skin_name = "hold_cube_" + std::to_string(face);
}

}  // namespace artroom
