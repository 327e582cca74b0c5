/*
 * Registers the container behaviours and one scene for each room of the layout, then fills in the
 * room services, which act on whatever room is current when they are called.
 */
#include "game/rooms/load.hpp"

#include "game/frame/services/rooms.hpp"
#include "game/rooms/containers.hpp"
#include "game/rooms/installers.hpp"
#include "game/rooms/room_scene.hpp"

void rooms::load() {
    installers("") = {
        {"add_container_functions", add_container_functions},
        {"add_char_container_functions", add_char_container_functions},
    };
    // The name is captured by value, as the scene is made after the loop has ended.
    for (const std::string& room : room_layout::rooms())
        game_scenes::define("scene_" + room, {.kind = scene_traits::room},
                            [room] { return std::make_unique<room_scene>(room); });

    // Without a current scene, wrapper or room a service call does nothing.
    auto with_wrapper = [](auto action) {
        if (room_scene* scene = current(); scene && scene->wrapper() && scene->wrapper()->room())
            action(*scene->wrapper());
    };
    services::room.move_room = [=](bool) {
        with_wrapper([](room_wrapper& wrapper) { wrapper.room()->drag.move_room(false); });
    };
    services::room.save_state = [=] { with_wrapper([](room_wrapper& wrapper) { wrapper.room()->save_state(); }); };
    services::room.open_inventory = [=](bool open) { with_wrapper([=](room_wrapper& wrapper) {
        wrapper.open_inventory(open);
        wrapper.inventory_open = open;
    }); };
}
