#include "game/frame/utils/analytics.hpp"
#include "game/items/common/effects.hpp"
#include "game/minis/nursery/care.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/minis/nursery/tipping.hpp"

namespace nursery {

void add_baby_bottle_functions(room_item& bottle) {
    static constexpr tipping milk{"baby_bottle", "baby_bottle_rotated", "baby_bottle_particles", {-32, 35}};
    static constexpr care::offer drink{.need = "food", .reach_start = "bottle_wait_start",
                                       .reach_end = "bottle_wait_end", .same_for_all = true};
    bottle.part("baby_bottle_rotated").visible = false;
    bottle.on_touch = [&bottle](const item_event& event) {
        if (bottle.dropping_holded_item) return;
        if (!event.moved()) tip(bottle, milk, event.began());
        incubator* to = care::hold_out(event, drink);
        if (!to) return;
        const bool was_hungry = drink.meets(*to->pet());
        care::give(*to, bottle, "bottle_get", "bottle");
        utils::logEvent("mini_use_food", {{"name", bottle.properties.value("log_name", "")}});
        if (was_hungry) to->wishes.come_true();
    };
    bottle.on_destroy = [] { end_effect(milk.drops); };
}

}  // namespace nursery
