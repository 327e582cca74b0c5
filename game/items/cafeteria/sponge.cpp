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

void rub(room_item& cleaner, bool foams) {
    room_object& room = *cleaner.room_ref;
    const point at = cleaner.content_bounds().centre();
    bool rubs = false;
    for (room_item* item : room.obstacle_objects.all())
        if (auto* table = item->owned<dining_table>(); table && table->rub(at)) rubs = true;
    const room_item* sink = room.find("sink_bar");
    if (foams && (rubs || (sink && bowl.contains(sink->to_local(at))))) puff(room, at);
}

}  // namespace

// Rubs tables clean. A sponge also foams, over the sink, too, and no hero wants to be washed with it.
void add_clean_dirt_functions(room_item& cleaner) {
    const bool foams = cleaner.idx == "sponge" || cleaner.idx == "dish_sponge";
    cleaner.on_touch = [&cleaner, foams](const item_event& event) {
        if (event.moved()) rub(cleaner, foams);
        if (foams && !event.forced && !event.began()) cleaner.room_ref->heroes.character_no_no(event.moved(), cleaner);
    };
    cleaner.on_destroy = [] { end_effect(foam); };
}

}  // namespace cafeteria
