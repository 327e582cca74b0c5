// What is only touched lies there again at once. A holder that does something when it is rid of a thing waits until that
// has been carried away.
#pragma once

#include "game/rooms/room_object.hpp"

// From its `after_remove`, of what is dragged. `then` doesn't run for what is put back.
inline void when_carried_away(room_item& holder, room_item& thing, std::function<void()> then) {
    holder.create_timer("carried_away", 0, [&holder, thing = engine::ref(thing), then = std::move(then)] {
        if (thing && holder.room_ref->drag.may_come_back(*thing)) return;
        holder.cancel_timer("carried_away");
        if (!thing || thing->parent_obj != &holder) then();
    }, 0);
}

// In its `before_insert`: what comes has never been away.
inline bool is_only_touched(room_item& holder) { return holder.timers["carried_away"].running(); }
