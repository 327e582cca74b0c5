/*
 * Looks through a room for things out of place and puts each finding into words. astray() asks
 * four sources in turn: the two front layers, the moveable objects, the bins and the character
 * doors. Moveable objects go through fault(), which names the first thing wrong with an item and
 * turns to is_held() when the item can't be seen. An empty answer from fault() means that nothing
 * is reported.
 */
#include "tests/game/astray.hpp"

#include <cmath>

#include "engine/stage.hpp"
#include "game/minis/nursery/incubator.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_wrapper.hpp"

namespace {

bool is_held(const room_item& item) {
    // The pointer alone isn't enough: the character must also name this item as the last one held,
    // or a stale link would pass for a hand.
    if (item.is_in_hand) return item.is_in_hand->character.last_hold_item == &item;
    for (const hero_item* hero : item.room_ref->heroes.character_objects.all())
        if (hero->character.instrument_obj == &item) return true;
    for (const nursery::incubator* place : nursery::incubator::all(*item.room_ref))
        if (place->pet() && place->pet()->paws.hold(item.idx)) return true;
    return false;
}

// What is wrong with one thing that can be carried; empty: nothing.
std::string fault(const room_item& item) {
    const room_object& room = *item.room_ref;
    if (!item.visible || item.alpha == 0) return is_held(item) ? "" : "is hidden, and nobody has it";
    const auto in = room.items.find(item.idx);
    // Another object under the same idx doesn't count as this one.
    const bool in_room = in != room.items.end() && in->second == &item;
    const room_item* holder = item.parent_obj.get();
    const bool in_holder = holder && holder->items.contains(item.idx);
    // Exactly one owner is right, so equal flags mean two or none.
    if (in_room == in_holder) return in_room ? "belongs to the room and to " + holder->idx : "belongs to nobody";
    if (!item.shown()) return "";
    const float screen = engine::screen::play_area().y_max, top = item.content_bounds().y_min;
    // y grows downwards: with a lower edge of 320, a top at 316 is reported and one at 315 isn't.
    if (top > screen - 5) return "lies below the screen";
    const auto fall = item.transitions.find("drop");  // a pet may have let go of it just now
    const bool falls = fall != item.transitions.end() && fall->second.running();
    if (item.parent()->name == "floor" && !falls && item.p_y && std::abs(item.y - *item.p_y) > 1)
        return "hangs above its place";
    return "";
}

}  // namespace

std::vector<std::string> astray(room_object& room) {
    std::vector<std::string> found;
    for (auto layer : {"front0", "front"})
        for (const auto& left : room.layer(layer)->children())
            if (left->shown()) found.push_back(left->name + " hangs in the layer " + layer);
    for (const room_item* item : room.moveable_objects.all()) {
        const hero_item* hero = const_cast<room_item*>(item)->as_hero();
        if (hero && hero->in_inventory) continue;
        if (const std::string why = fault(*item); !why.empty()) found.push_back(item->idx + " " + why);
    }
    for (const room_item* bin : room.bin_objects.all())
        if (bin->bin_force_opened) found.push_back(bin->idx + " stays open");
    for (const room_item* door : room.char_door_objects.all())
        if (door->force_opened) found.push_back(door->idx + " stays open");
    return found;
}
