#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/glass.hpp"
#include "game/items/common/fridge_door.hpp"
#include "game/rooms/fall_in_front.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

namespace {

constexpr auto dispenser_name = "fridge_ice";
constexpr engine::point niche{-19, -38};

// In its door: the left half is drawn behind it, everything else in front.
void add_dispenser(room_item& fridge) {
    item_placement placement;
    placement.name = placement.id = dispenser_name;
    placement.x = niche.x, placement.y = niche.y;
    placement.default_parent = {fridge.idx, "closed"};
    fridge.room_ref->add_item(placement)->to_back();
    fridge.part("door_left_back").to_back();
}

// The next fridge has one of its own, or none: what stood in the door falls to the floor.
void remove_dispenser(room_item& dispenser) {
    room_object& room = *dispenser.room_ref;
    if (room_item* held = glass_in(dispenser)) {
        dispenser.cant_insert = [] { return true; };
        fall_in_front(*held, *dispenser.parent_obj, held->to_content({}));
        room.set_state(held->idx, held->state_entry(), true);
    }
    room.destroy_and_remove_item(dispenser);
}

}  // namespace

void add_fridge_functions(room_item& fridge) {
    add_fridge_door(fridge, false);
    auto* ice_button = fridge.item("door_button");
    if (!ice_button) return;
    fridge.listen_on(fridge);              // not only on the button
    fridge.on_touch = [&fridge, ice_button](const item_event& event) {
        if (!event.ended()) return;
        if (fridge.is_focus != ice_button) return fridge.open(fridge.is_opened != true);
        if (room_item* held = glass_in(*fridge.item<room_item>(dispenser_name))) held->state<glass>().fill_ice();
    };
    fridge.post_add_item = [&fridge] { add_dispenser(fridge); };
    fridge.before_edit_destroy = [&fridge] { remove_dispenser(*fridge.item<room_item>(dispenser_name)); };
}

void add_fridge_ice_functions(room_item& dispenser) {
    add_glass_stand(dispenser);
    dispenser.takes_items = [&dispenser] { return dispenser.parent_obj && dispenser.parent_obj->is_opened != true; };
}

}  // namespace cafeteria
