#include "game/rooms/room_stains.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/rooms/room_object.hpp"

// The record that places a stain is also its entry in the room's state.
room_item* room_stains::add(const char* kind, float x, float y, const paint& from, engine::json more) {
    const std::string idx = room_.get_unique_idx(kind);
    const double age = std::round(engine::clock::game_ms());
    engine::json record = {{"pos", age},
                           {"idx", idx},
                           {"id", kind},
                           {"def", from.def},
                           {"x", x},
                           {"y", y},
                           {"scale", engine::random_int(75, 100) / 100.0},
                           {"layer", "stains"},
                           {"type", kind},
                           {"color", from.id}};
    record.update(more);
    room_item* stain = room_.add_item(record);
    stain->pos = int(age);
    sounds::play_sound("tint_drop");
    room_.set_state(idx, record);
    stain->place();
    return stain;
}

room_item* room_stains::add_color_stain(float x, float y, const paint& from, int frame) {
    return add("stain", x, y, from, {{"frame", frame}});
}

room_item* room_stains::add_water_stain(float x, float y, const paint& from, int count, int frame) {
    return add("water", x, y, from, {{"count", count}, {"frame", frame}});
}

std::vector<room_item*> room_stains::find_floor_stains(std::string_view type, float x, float y, float radius) const {
    auto list = room_.item_types.find(type);
    if (list == room_.item_types.end()) return {};
    std::vector<room_item*> found = list->second.all();
    std::erase_if(found, [&](const room_item* stain) { return std::hypot(stain->x - x, stain->y - y) >= radius; });
    std::ranges::stable_sort(found, std::greater(), &room_item::pos);
    return found;
}

void room_stains::remove_floor_stain(room_item& stain) {
    room_.set_state(stain.idx, nullptr);
    room_.destroy_and_remove_item(stain);
}
