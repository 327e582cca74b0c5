// What a kind remembers of itself from visit to visit: the `params` of its entry in the room's state.
#pragma once

#include "game/rooms/room_object.hpp"

// The item's own record, as it was left; an empty one at first.
inline engine::json& saved_params(room_item& item) {
    const engine::json entry = item.room_ref->get_state(item.idx);
    item.save_params = entry.is_object() ? entry.value("params", engine::json::object()) : engine::json::object();
    return item.save_params;
}

// Keeps a change of it. Things that the player moves are written with their place, fixed ones without.
inline void keep_params(room_item& item) {
    engine::json entry = item.room_ref->get_state(item.idx);
    if (!entry.is_object()) entry = item.is_moveable ? item.state_entry() : engine::json::object();
    entry["params"] = item.save_params;
    item.room_ref->set_state(item.idx, entry, true);
}
