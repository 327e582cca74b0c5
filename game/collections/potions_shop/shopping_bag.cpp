/*
 * Makes a bag of three layers, so that a picture put into the middle one shows between the bag's
 * back and its front. Each flight runs on a copy, and the bought picture itself isn't changed.
 * `waiting` is called with true when a flight starts and with false when the copy has landed.
 */
#include "game/collections/potions_shop/shopping_bag.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "game/collections/potions_shop/def_potions_shop.hpp"

using namespace engine::easings;

namespace potions_shop {

shopping_bag::shopping_bag() {
    add_layer("back").add<engine::image>(pictures + "store_bag_back.png");
    add_layer("inside");
    add_layer("front").add<engine::image>(pictures + "store_bag_potions.png");
}

// Up in an arc, and down in front of what is already there.
void shopping_bag::put_in(const engine::image& bought, float scale) {
    auto& inside = *layer("inside");
    auto& copy = inside.add<engine::image>(bought.path(), bought.w, bought.h);
    // The copy starts at the width that the bought picture has on the screen, so nothing seems to
    // jump when the flight begins.
    copy.set_scale(bought.content_bounds().width() / bought.w);
    const auto middle = bought.bounds().centre();
    const auto from = inside.to_local(bought.to_content(middle));
    copy.x = from.x, copy.y = from.y;
    copy.to_back();

    const float opening = table("bag").at("opening"), bottom = table("bag").at("y");
    const float rise = std::max(40.f, std::abs(from.x) / 5);
    // Farther flights rise higher and last longer. From x = 300 and y = -175 the rise is 60, the
    // way up takes 200 + 120 = 320 ms and the way down 150 + 320 = 470.
    const double up = 200 + 2 * rise, down = 150 + up * -from.y / 175;
    waiting(true);
    engine::start_transition(copy, {.x = std::round(engine::random_float(-opening, opening)),
                                    .x_scale = scale, .y_scale = scale, .time = up + down});
    engine::start_transition(copy, {.y = from.y - rise, .time = up, .shape = out_quad});
    engine::start_transition(copy, {.y = bottom, .time = down, .delay = up, .shape = in_quad,
                                    .on_complete = [this] { waiting(false); }});
    engine::start_timer(copy, up + down / 2, [&copy] { copy.to_front(); });
}

}  // namespace potions_shop
