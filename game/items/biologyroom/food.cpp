#include "game/frame/utils/analytics.hpp"
#include "game/items/biologyroom/biologyroom.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_easings.hpp"

namespace biologyroom {

// There is always more of it: the next piece pops up where the eaten one came from, or where its table says.
static item_placement next_of(const room_item& food) {
    item_placement next = food.params;
    next.id = food.properties.value("food_type", next.id);
    const std::string holder = food.properties.value("original_parent_idx", "");
    if (!holder.empty()) next.default_parent = {holder, "inside"};
    return next;
}

static void serve_again(room_object& room, const item_placement& food) {
    room_item* next = room.add_item(food);
    if (!next) return;
    next->set_scale(0.01f);
    next->create_transition("appear", *next, {.x_scale = 1, .y_scale = 1, .time = 500,
                                              .shape = lib_easings::myOutBounceSandwich});
}

void add_food_functions(room_item& food) {
    const std::string log_name = food.properties.value("log_name", "");
    food.on_eat = [room = food.room_ref, placement = next_of(food), log_name](room_item& eater) {
        if (room) serve_again(*room, placement);
        if (!eater.as_hero()) utils::logEvent("mini_use_food", {{"name", log_name}});
    };
}

}  // namespace biologyroom
