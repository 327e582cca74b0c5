/*
 * Hands out coins from a bowl and steers each coin while it is dragged. A touch on the bowl makes
 * a coin item with a unique name and passes the same touch on to it. When that touch ends, the
 * coin offers itself to the vending machine, and turns back if there is none or it refuses.
 */
#include "game/items/cafeteria/coin_bowl.hpp"

#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/vending_machine.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/common/hand_out.hpp"
#include "game/items/common/hint.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

static void hop(room_item& bowl, engine::display_object& coin) {
    sounds::play_sound("coin_hint_slide");
    auto drop = [](float factor) { return [factor] { sounds::play_sound("coin_hint_drop", {.factor = factor}); }; };
    constexpr auto soft = engine::easings::in_sine;
    // The heights are worked out from coin.y before anything moves: up 20, down, up 2, down, with
    // the scale back at 1.
    create_chain(bowl, "hint", coin,
                 {{.y = coin.y - 20, .x_scale = 1.1f, .y_scale = 0.95f, .time = 200, .shape = soft},
                  {.y = coin.y, .x_scale = 0.95f, .y_scale = 1.1f, .time = 200, .shape = soft, .on_complete = drop(1)},
                  {.y = coin.y - 2, .x_scale = 1.03f, .y_scale = 0.98f, .time = 75, .shape = soft},
                  {.y = coin.y, .x_scale = 1, .y_scale = 1, .time = 50, .shape = soft, .on_complete = drop(0.1f)}});
}

void hint_at_coins(room_item& bowl) {
    // hop() takes the coin's present y for its rest, so one begun in mid-air would leave the coin
    // too high.
    if (bowl.transitions["hint"].running()) return;
    auto& coin = bowl.part("coin_4");
    bring_into_sight(*bowl.room_ref, coin, [&bowl, &coin] { hop(bowl, coin); });
}

void add_coin_bowl_functions(room_item& bowl) {
    bowl.on_touch = [&bowl](const item_event& event) {
        if (!event.began() || event.not_moved) return;
        item_placement coin;
        coin.name = bowl.room_ref->get_unique_idx("coin");
        coin.id = "coin";
        hand_out(bowl, coin, {event.x, event.y}, event);
    };
}

// It is held on its edge, and what doesn't go into the slot flies back to the bowl.
void add_coin_functions(room_item& coin) {
    coin.on_touch = [&coin](const item_event& event) {
        auto turn = [&coin](float angle) { coin.create_transition("rotate", coin, {.rotation = angle, .time = 250}); };
        if (event.began()) turn(-90);
        if (!event.ended()) return;
        room_item* machine = coin.room_ref->find("vending_machine");
        if (!machine || !machine->state<vending_machine>().take(coin)) turn(0);
    };
    // A returned coin is destroyed, not stored, as each touch on the bowl makes a new one.
    coin.on_snap = [&coin] { coin.room_ref->destroy_and_remove_item(coin); };
}

}  // namespace cafeteria
