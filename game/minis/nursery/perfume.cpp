/*
 * Gives a bottle two helpers that it owns, a pump for the spray and a grooming tool for the pet,
 * and hands its touches on to them. The particle_id picks the tool's name, and the value 3 also
 * gives the small bottle's nozzle height and sound.
 */
#include "game/items/common/perfume_pump.hpp"
#include "game/minis/nursery/grooming.hpp"
#include "game/minis/nursery/nursery.hpp"

namespace nursery {

void add_beauty_parfume_functions(room_item& bottle) {
    const int kind = bottle.properties.value("particle_id", 1);
    const bool small = kind == 3;
    auto& pump = bottle.own<perfume_pump>(
        bottle, perfume_pump::look{.glass = "beauty_off", .air = "front0", .nozzle = {10, small ? -40.0f : -60.0f},
                                   .sound = small ? "spray_small_use" : "spray_use"});
    auto& tool = bottle.own<grooming>(bottle, "perfume" + std::to_string(kind),
                                      care::treatment{.family = "perfume", .reach = 40, .soothes_measles = false});
    bottle.on_touch = [&pump, &tool](const item_event& event) {
        // Moves don't reach the pump: a begun touch presses it and whatever ends the touch
        // releases it. The tool gets the moves too.
        if (!event.moved()) pump.press(event.began());
        tool.touch(event);
    };
}

}  // namespace nursery
