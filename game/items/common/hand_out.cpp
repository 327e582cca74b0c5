#include "game/items/common/hand_out.hpp"

#include "engine/clock.hpp"
#include "game/rooms/room_object.hpp"

room_item* hand_out(room_item& dispenser, item_placement thing, engine::point at, const item_event& event,
                    const std::function<void(room_item& made)>& prepare) {
    room_object& room = *dispenser.room_ref;
    const engine::point place = room.layer("front0")->to_local(at);
    thing.layer = "front0";
    thing.x = place.x, thing.y = place.y;
    room_item* made = room.add_item(thing);
    if (!made) return nullptr;
    made->handed_out = true;
    made->last_coins_progress_time = std::exchange(dispenser.last_coins_progress_time, engine::clock::game_ms());
    dispenser.is_focus = nullptr;
    if (prepare) prepare(*made);
    engine::touch::hand_on(event, *made);
    return made;
}
