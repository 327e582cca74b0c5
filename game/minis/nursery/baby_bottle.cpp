/*
 * Makes a bottle pour when touched and feed a pet it is held out to. Each touch goes to the
 * pouring first, then to care::hold_out(), which yields an incubator once there is a pet to feed.
 */
#include "game/frame/utils/analytics.hpp"
#include "game/items/common/pouring.hpp"
#include "game/minis/nursery/care.hpp"
#include "game/minis/nursery/nursery.hpp"

namespace nursery {

void add_baby_bottle_functions(room_item& bottle) {
    // Static, because the touch handler still uses it after this function has returned.
    static constexpr care::offer drink{.need = "food", .reach_start = "bottle_wait_start",
                                       .reach_end = "bottle_wait_end", .same_for_all = true};
    auto& milk = bottle.own<pouring>(bottle, pouring_manner{
        .effect = "baby_bottle_particles", .left = {{-32, 35}}, .tilt = -135,
        .turning = {"baby_bottle", "baby_bottle_rotated"}, .resting = "baby_bottle", .tilted = "baby_bottle_rotated"});
    bottle.on_touch = [&bottle, &milk](const item_event& event) {
        if (bottle.dropping_holded_item) return;
        milk.touched(event);
        incubator* to = care::hold_out(event, drink);
        if (!to) return;
        // Asked before the bottle is given; a pet that needs no food may drink too, but fulfils no
        // wish.
        const bool was_hungry = drink.meets(*to->pet());
        care::give(*to, bottle, "bottle_get", "bottle");
        utils::logEvent("mini_use_food", {{"name", bottle.properties.value("log_name", "")}});
        if (was_hungry) to->wishes.come_true();
    };
}

}  // namespace nursery
