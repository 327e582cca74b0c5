/*
 * A glass tank with an animal that is fed, and a lid on which other things can be put.
 */
#include "game/items/classroom/classroom.hpp"
#include "game/items/classroom/fed_animal.hpp"
#include "game/rooms/hero_item.hpp"

namespace classroom {

void add_terrarium_functions(room_item& tank) {
    const bool is_snail = tank.properties.value("animal", "") == "snail";
    // The snail moves by this much from its place to eat; other animals stay where they are.
    tank.own<fed_animal>(tank, "animal", is_snail ? engine::point{-7.5f, 4.5f} : engine::point{});
    // What lies on its lid lies a little further back.
    tank.get_obstacle_bounds = [](engine::box top, float, float, room_item& dropped) {
        const engine::box drawn = dropped.content_bounds();
        // A thing drawn 40 high is set 20 further back, one that lies down goes by its width, and
        // a hero by a fixed 50.
        top.y_min += dropped.as_hero() ? 50 : (dropped.lies_down() ? drawn.width() : drawn.height()) / 2;
        return top;
    };
}

}  // namespace classroom
