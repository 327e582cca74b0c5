#include "game/items/hall/xmas_lights.hpp"

#include "engine/clock.hpp"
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
        tree_.part(glow_name(number)).alpha = 0;
    }
    tree_.cancel_transition("lights");
    auto& chain = tree_.part("lights");
    const float alpha = on ? 1.0f : 0.0f;
    if (at_once) chain.alpha = alpha;
    else tree_.create_transition("lights", chain, {.alpha = alpha, .time = 100, .shape = engine::easings::in_sine});
    if (!on) return;
    const int bright = engine::random_int(1, 2);
    tree_.part(glow_name(bright)).alpha = 1;
    glow(3 - bright);
}

void xmas_lights::glow(int shown) {
    const std::string rising = glow_name(shown), falling = glow_name(3 - shown);
    const engine::easing shape = engine::easings::in_sine;
    tree_.create_transition(falling, tree_.part(falling), {.alpha = 0, .time = 500, .shape = shape});
    tree_.create_transition(rising, tree_.part(rising), {.alpha = 1, .time = 750, .shape = shape,
                                                          .on_complete = [this, shown] { glow(3 - shown); }});
}

}  // namespace hall
