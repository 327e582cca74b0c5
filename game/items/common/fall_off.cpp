#include "game/items/common/fall_off.hpp"

#include "game/rooms/room_item.hpp"

void fall_off(room_item& thing, float forward) {
    const float usual = std::exchange(thing.calc_drop_point_y_offset, thing.calc_drop_point_y_offset + forward);
    const engine::point at = thing.to_content({});
    for (auto phase : {engine::touch_phase::began, engine::touch_phase::ended}) {
        item_event event;
        event.phase = phase;
        event.x = event.x_start = at.x, event.y = event.y_start = at.y;
        event.item = &thing;
        event.forced = true;
        thing.on_move(event);
    }
    thing.calc_drop_point_y_offset = usual;
}
