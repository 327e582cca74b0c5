/*
 * A square picture, added at half opacity to what lies behind it, turned by one transition.
 */
#include "game/display/turning_shine.hpp"

#include "engine/transitions.hpp"

turning_shine::turning_shine(float size, std::string_view picture) : image(picture, size, size) {
    blend = engine::blend_mode::add;
    alpha = 0.5f;
    engine::start_transition(*this, {.name = "turn", .rotation = 360, .time = 10'000, .iterations = 0});
}
