/*
 * Rebuilds the list from the entries that still lead to an item, destroys from its front until one
 * place is free, and appends the new item. The list runs from oldest to newest.
 */
#include "game/rooms/keep_latest.hpp"

#include "game/frame/services/particles.hpp"
#include "game/rooms/room_object.hpp"

using engine::json;

static void turn_to_dust(room_item& item) {
    room_object& room = *item.room_ref;
    engine::group& front = *room.layer("front1");
    const engine::point at = front.to_local(item.to_content({}));
    // The position must be read and the dust placed while the item still exists.
    services::lib_particles.preset("dust_particles",
                                   services::preset_options{.play = true, .x = at.x, .y = at.y, .group = front});
    room.remove_from_state(item);
    room.destroy_and_remove_item(item);
}

bool keep_latest(room_item& made, std::string_view list, std::size_t most) {
    room_object& room = *made.room_ref;
    std::vector<room_item*> kept;  // what was eaten or thrown away no longer counts
    const json listed = room.state.value(list);
    for (const json& entry : listed.is_array() ? listed : json::array()) {
        room_item* item = entry.is_object() ? room.find(entry.value("idx", "")) : nullptr;
        if (item && item != &made) kept.push_back(item);
    }
    // With `most` 3 and three kept, one goes and the new one makes three again. `most` must be at
    // least 1, or the loop would run past an empty list.
    const bool too_many = kept.size() >= most;
    for (; kept.size() >= most; kept.erase(kept.begin())) turn_to_dust(*kept.front());
    kept.push_back(&made);

    json names = json::array();
    for (const room_item* item : kept) names.push_back({{"idx", item->idx}});
    room.state.set_value(list, names);
    return too_many;
}
