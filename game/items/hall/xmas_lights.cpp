/*
 * Switches the chain of lights and its two glows on and off, ending their running transitions
 * first; take_turns() then keeps the glows alternating.
 */
#include "game/items/hall/xmas_lights.hpp"

#include "engine/clock.hpp"
#include "game/items/common/taking_turns.hpp"
#include "game/rooms/room_item.hpp"

namespace hall {

namespace {

std::string glow_name(int number) { return "lights_add_" + std::to_string(number); }

}  // namespace

xmas_lights::xmas_lights(room_item& tree) : tree_(tree) { turn(false, true); }

void xmas_lights::turn(bool on, bool at_once) {
    on_ = on;
    for (int number : {1, 2}) {
        tree_.cancel_transition(glow_name(number));
        // Set after the cancel, or a running fade would go on changing it.
        tree_.part(glow_name(number)).alpha = 0;
    }
    tree_.cancel_transition("lights");
    auto& chain = tree_.part("lights");
    const float alpha = on ? 1.0f : 0.0f;
    if (at_once) chain.alpha = alpha;
    else tree_.create_transition("lights", chain, {.alpha = alpha, .time = 100, .shape = engine::easings::in_sine});
    if (!on) return;
    // One glow starts at full and the other is handed over first: with bright at 1, that is 3 - 1
    // = 2.
    const int bright = engine::random_int(1, 2);
    tree_.part(glow_name(bright)).alpha = 1;
    take_turns(tree_, glow_name(3 - bright), glow_name(bright), {.brightest = 1, .in = 750, .out = 500});
}

}  // namespace hall
