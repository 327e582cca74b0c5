#include "game/rooms/room_callbacks.hpp"

#include <algorithm>

#include "game/rooms/room_item.hpp"

using engine::json;

namespace {

struct callback {
    std::string_view name;
    const char* function;
    json (*arguments)(room_item& item, const json& value);
    bool restore_last = false;
};

json as_told(room_item&, const json& value) { return value; }

constexpr callback callbacks[] = {
    {"globe_callback", "set_pos", [](room_item& globe, const json&) { return globe.get_pos(); }},
    {"experimental_tank_callback", "set_experimental_tank",
     [](room_item&, const json& step) { return json{step, true}; }},
    {"color_flask_callback", "set_color", as_told},
    {"is_opened_callback", "open",
     [](room_item& item, const json&) {
         return json{item.opened_doors.empty() ? json(item.is_opened.value_or(false)) : json(item.opened_doors), true};
     }},
    {"is_on_callback", "turn", [](room_item& item, const json&) { return json{item.is_on, true}; }},
    {"instrument_callback", "force_play", as_told, true},  // by a hero, who must be there
};

}  // namespace

void run_room_callback(std::string_view name, room_item& item, const json& value, bool force) {
    const auto* found = std::ranges::find(callbacks, name, &callback::name);
    if (found == std::end(callbacks)) return;
    item.remember_call(found->function, found->arguments(item, value),
                       {.force = force, .restore_last = found->restore_last});
}
