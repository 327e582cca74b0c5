#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_item.hpp"

namespace musicroom {

namespace {

void glow(room_item& lights, int rising) {
    auto fade = [&lights](int number, float alpha, double time, std::function<void()> then = {}) {
        const std::string name = "lights_add_" + std::to_string(number);
        lights.create_transition(
            name, lights.part(name),
            {.alpha = alpha, .time = time, .shape = engine::easings::in_sine, .on_complete = std::move(then)});
    };
    fade(rising, 0.75f, 1000, [&lights, rising] { glow(lights, 3 - rising); });
    fade(3 - rising, 0, 750);
}

}  // namespace

void add_floor_lights_functions(room_item& lights) { glow(lights, 2); }

}  // namespace musicroom
