#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/dining_table.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

using engine::point;

namespace {

constexpr auto foam = "small_sponge_particles";
constexpr engine::box bowl{15, -65, 80, -25};  // of the sink, from the origin of its counter

void puff(room_object& room, point at) { play_effect(foam, *room.layer("front"), room.layer("front")->to_local(at)); }

void rub(room_item& sponge) {
    room_object& room = *sponge.room_ref;
    const point at = sponge.content_bounds().centre();
    for (room_item* item : room.obstacle_objects.all())
        if (auto* table = item->owned<dining_table>(); table && table->rub(at)) puff(room, at);
    if (const room_item* sink = room.find("sink_bar"); sink && bowl.contains(sink->to_local(at))) puff(room, at);
}

}  // namespace

// Rubs tables clean, foams over the sink, and no hero wants to be washed with it.
void add_clean_dirt_functions(room_item& sponge) {
    sponge.on_touch = [&sponge](const item_event& event) {
        if (event.moved()) rub(sponge);
        if (!event.forced && !event.began()) sponge.room_ref->heroes.character_no_no(event.moved(), sponge);
    };
    sponge.on_destroy = [] { end_effect(foam); };
}

}  // namespace cafeteria
