#include <algorithm>
#include <cmath>

#include "engine/display/picture.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/bin.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

namespace {

constexpr float mouth_y = -85, swallowed = 0.4f;
constexpr double to_mouth = 200, swallow_time = 750;  // ms: to the mouth, and through it

// The frog's lip folds up.
void open_mouth(room_item& frog, engine::play_id& sound, bool on, bool no_anim) {
    auto& lip = frog.part<engine::picture>("lid").corners;
    const float up = on ? -25 : 0, inwards = on ? 5 : 0;
    frog.is_opened = on;
    frog.create_transition(
        "lid", frog.part("lid"),
        {.numbers = {{&lip.x2, inwards}, {&lip.y2, up}, {&lip.x3, -inwards}, {&lip.y3, up}},
         .time = no_anim ? 0.0 : 250.0});
    if (!no_anim) sounds::stop_play_sound(sound, on ? "recycle_open" : "recycle_close");
}

void swallow(room_item& frog, room_item& item) {
    const insert_bounds& bounds = *frog.control_data.insert_bounds;
    const float throat = bounds.drop_y.value_or(0), bottom = throat + item.content_bounds().height() / 2;
    const float first = std::abs(throat - mouth_y), second = std::abs(bottom);
    const double pace = swallow_time / double(first + second);
    take_for_good(frog, item, *frog.layer("inside"));
    auto sink = [&frog, &item, bottom, time = pace * second] {
        item.create_transition("drop", item, {.y = bottom, .time = time, .on_complete = [&frog, &item] {
                                                  end_in_bin(frog, item);
                                              }});
    };
    auto go_down = [&item, throat, sink, time = pace * first] {
        sounds::play_sound("recycle_swallow");
        item.create_transition("scale", item, {.x_scale = std::copysign(swallowed, item.x_scale), .y_scale = swallowed,
                                               .time = time, .shape = engine::easings::out_sine});
        item.create_transition("drop", item, {.y = throat, .time = time, .on_complete = sink});
    };
    item.create_transition("drop", item, {.x = bounds.x.value_or(0), .y = mouth_y, .time = to_mouth,
                                          .shape = engine::easings::out_sine, .on_complete = go_down});
}

bool is_plate(const room_item& item) { return item.stack_kind == "plate"; }

bool is_empty_plate(const room_item& item) {
    return is_plate(item) && std::ranges::all_of(item.layer("inside")->children(), [](const auto& child) {
               const auto* held = dynamic_cast<const room_item*>(child.get());
               return !held || is_empty_plate(*held);
           });
}

// A plate is only emptied into it.
void empty_plate(room_item& frog, room_item& plate) {
    std::vector<room_item*> held;
    for (const auto& child : plate.layer("inside")->children())
        if (auto* item = dynamic_cast<room_item*>(child.get())) held.push_back(item);
    for (room_item* item : held) frog.insert_item(*item, insert_request{});
}

}  // namespace

void add_bar_right_bin_functions(room_item& frog) {
    auto& sound = frog.own<engine::play_id>();
    frog.open = [&frog, &sound](bool on, bool no_anim) { open_mouth(frog, sound, on, no_anim); };
    open_on_tap(frog);
    frog.insert_item = [&frog](room_item& item, const insert_request& request) -> insert_answer {
        if (!frog.layer("inside") || item.as_hero() || frog.items.contains(item.idx) || is_empty_plate(item)) return {};
        if (!is_plate(item) && !frog.accepts(item)) return {};
        const float x = frog.control_data.insert_bounds->x.value_or(0);
        const insert_answer answer{insert_answer::inserted, frog.to_content({x, mouth_y})};
        if (request.check_only) return answer;
        if (is_plate(item)) return empty_plate(frog, item), insert_answer();
        frog.room_ref->drag.take_out(item, true);
        swallow(frog, item);
        return answer;
    };
}

}  // namespace cafeteria
