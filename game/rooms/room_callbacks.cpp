#include "game/rooms/room_callbacks.hpp"

#include <algorithm>

#include "game/rooms/room_object.hpp"

using engine::json;

namespace {

json call(const char* function, json param) { return {{"func", function}, {"param", std::move(param)}}; }

struct callback {
    std::string_view name;
    const char* only_with;  // the room's item that is meant; null: the one that reports
    json (*entry)(room_item& item, const json& value);
};

constexpr callback callbacks[] = {
    {"window_shader_callback", "window", [](room_item&, const json& y) { return call("set_cover", y); }},
    {"globe_callback", "globe", [](room_item& globe, const json&) { return call("set_pos", globe.get_pos()); }},
    {"experimental_tank_callback", "experimental_tank",
     [](room_item&, const json& step) { return call("set_experimental_tank", {step, true}); }},
    {"projector_background_callback", "projector_background",
     [](room_item&, const json& places) { return call("set_projector_screen", places); }},
    {"color_flask_callback", "objects_on_red_table_mini",
     [](room_item&, const json& colour) { return call("set_color", colour); }},
    {"is_opened_callback", nullptr, [](room_item& item, const json&) {
         const json doors = item.opened_doors.empty() ? json(item.is_opened.value_or(false)) : json(item.opened_doors);
         return call("open", {doors, true});
     }},
    {"is_on_callback", nullptr, [](room_item& item, const json&) { return call("turn", {item.is_on, true}); }},
    {"instrument_callback", nullptr, [](room_item&, const json& hero) {
         json entry = call("force_play", hero);
         entry["restore_last"] = true;  // the hero must be there
         return entry;
     }},
};

}  // namespace

void run_room_callback(room_object& room, std::string_view name, room_item& item, const json& value, bool force) {
    const auto* found = std::ranges::find(callbacks, name, &callback::name);
    if (found == std::end(callbacks)) return;
    room_item* meant = found->only_with ? room.find(found->only_with) : &item;
    if (meant) room.set_state(meant->idx, found->entry(*meant, value), force);
}
