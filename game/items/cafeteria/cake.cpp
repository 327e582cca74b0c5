// A whole cake under its cover, for coins or a video.
#include "game/frame/def_constants.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/cake_stand.hpp"
#include "game/items/common/standing_offer.hpp"
#include "game/rooms/room_object.hpp"

void cafeteria::add_cake_functions(room_item& cake) {
    auto& price = cake.own<standing_offer>(cake, cake, 0, def_constants.cake_coins_price, [&cake] {
        if (cake_stand* stand = cake_stand::in(*cake.room_ref)) stand->sell();
    });
    price.stand(false);                    // until it has landed
    cake.on_touch = [&price](const item_event& event) { if (event.ended()) price.hint(); };
}
