/*
 * Plays a whole touch on an item: it begins at one point, then moves and ends at another, so the
 * item's own touch handling does the work.
 */
#include "game/rooms/carry.hpp"

#include "game/rooms/room_item.hpp"

using engine::touch_phase;

void carry(room_item& item, engine::point from, engine::point to, bool removed, std::optional<float> ground) {
    for (auto [phase, at] : {std::pair(touch_phase::began, from), {touch_phase::moved, to}, {touch_phase::ended, to}}) {
        item_event event;
        event.phase = phase;
        event.x = at.x, event.y = at.y;
        event.x_start = from.x, event.y_start = from.y;
        event.forced = event.dont_check_limit = true;
        event.removed = removed;
        event.ground = ground;
        // Asked again for each phase, because handling the one before may have ended the item.
        if (item.alive()) item.take_touch(event);
    }
}
