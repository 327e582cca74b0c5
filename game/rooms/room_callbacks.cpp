#include "game/rooms/room_callbacks.hpp"

#include <algorithm>

#include "game/rooms/room_object.hpp"

using engine::json;

namespace {

struct callback {
    std::string_view name;
    const char* only_with;  // the room's item that is meant; null: the one that reports
    const char* function;
    json (*arguments)(room_item& item, const json& value);
    bool restore_last = false;
};

json as_told(room_item&, const json& value) { return value; }

constexpr callback callbacks[] = {
    {"window_shader_callback", "window", "set_cover", as_told},
    {"globe_callback", "globe", "set_pos", [](room_item& globe, const json&) { return globe.get_pos(); }},
    {"experimental_tank_callback", "experimental_tank", "set_experimental_tank",
     [](room_item&, const json& step) { return json{step, true}; }},
    {"projector_background_callback", "projector_background", "set_projector_screen", as_told},
    {"color_flask_callback", "objects_on_red_table_mini", "set_color", as_told},
    {"is_opened_callback", nullptr, "open",
     [](room_item& item, const json&) {
         return json{item.opened_doors.empty() ? json(item.is_opened.value_or(false)) : json(item.opened_doors), true};
     }},
    {"is_on_callback", nullptr, "turn", [](room_item& item, const json&) { return json{item.is_on, true}; }},
    {"instrument_callback", nullptr, "force_play", as_told, true},  // by a hero, who must be there
};

}  // namespace

void run_room_callback(room_object& room, std::string_view name, room_item& item, const json& value, bool force) {
    const auto* found = std::ranges::find(callbacks, name, &callback::name);
    if (found == std::end(callbacks)) return;
    room_item* meant = found->only_with ? room.find(found->only_with) : &item;
    if (meant)
        meant->remember_call(found->function, found->arguments(*meant, value),
                             {.force = force, .restore_last = found->restore_last});
}
