#include "game/rooms/rebuilt_item.hpp"

#include "game/rooms/room_object.hpp"

namespace {

// A fall, or a hero's step onto a seat, ends as it would have ended in time.
void finish_fall(engine::ref<room_item> item) {
    constexpr double long_enough = 60'000;  // ms
    constexpr int legs = 5;                 // up, over the rim, down, …
    for (auto way : {"drop_x", "drop"})
        for (int leg = 0; leg < legs && item && item->transitions[way].running(); ++leg)
            engine::transition(item->transitions[way]).advance(long_enough);
}

// Its holder hears of it as when the room is restored.
void give_to(room_item& holder, room_item& item, engine::group& layer, const engine::display_object* before = nullptr) {
    if (item.is_moveable) holder.before_insert(item, true);
    layer.insert(item, before);
    item.move_to(&holder);
    if (item.is_moveable) holder.after_insert(item, true);
}

// All but what it has swallowed; what lies in a part of it comes into the same part.
void hand_over_contents(room_item& old, room_item& fresh) {
    for (auto& [name, part] : game_object::named<engine::ref<engine::display_object>>(old.items)) {
        const engine::ref<room_item> held(dynamic_cast<room_item*>(part.get()));
        if (held && held->is_part) {
            auto* same = fresh.item<room_item>(name);
            hand_over_contents(*held, same ? *same : fresh);
            continue;
        }
        finish_fall(held);
        if (!held || held->dont_save_me) continue;
        engine::group* layer = held->parent() == &old ? &fresh : fresh.layer(held->parent()->name);
        if (!layer) layer = fresh.layer("inside");
        give_to(fresh, *held, layer ? *layer : fresh);
    }
}

void stand_in_for(room_item& fresh, room_item& old) {
    if (fresh.is_moveable) {
        fresh.x = old.x, fresh.y = old.y;
        fresh.p_x = old.p_x, fresh.p_y = old.p_y, fresh.p_r = old.p_r;
        fresh.rotate_group->rotation = old.rotate_group->rotation;
        fresh.pos = old.pos;
        fresh.reorder_y = old.reorder_y;
    }
    fresh.set_shadow(old.shadow_mode());
    fresh.is_part = old.is_part;
    room_item* holder = old.parent_obj.get();
    if (!holder) return old.parent()->insert(fresh, &old);
    give_to(*holder, fresh, *old.parent(), &old);
}

}  // namespace

// Both are there for a moment, so that nothing that the old one holds is ever without a holder.
room_item& rebuild_item(room_item& old, int variant, rebuilt where) {
    room_object& room = *old.room_ref;
    finish_fall(old);
    old.before_edit_destroy();
    room.remove_item_from_arrays(old);
    item_placement placement = old.params;
    if (where == rebuilt::where_it_is) placement.default_parent = {};
    else room.drag.take_out(old, false);
    room_item& fresh = *room.add_item(placement, variant);
    if (where == rebuilt::where_it_is) stand_in_for(fresh, old);
    hand_over_contents(old, fresh);
    old.destroy();
    return fresh;
}
