#include "game/items/common/bin.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/rooms/bins_and_doors.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

namespace {

constexpr double glide = 200;              // ms to above the opening, and for the shrinking
constexpr float sunk = 0.3f;

void sink(room_item& bin, room_item& item, const bin_manner& manner) {
    const insert_bounds& bounds = *bin.control_data.insert_bounds;
    const float bottom = float(engine::random_int(int(bounds.inside().box.y_min), int(bounds.inside().box.y_max)));
    if (!manner.when_taken) sounds::play_sound(manner.sound);
    bin.layer("back")->insert_in_place(item);
    item.create_transition("scale", item,
                           {.x_scale = sunk, .y_scale = sunk, .time = glide, .shape = engine::easings::out_sine});
    item.create_transition("drop", item,
                           {.y = bottom,
                            .time = manner.fall,
                            .shape = manner.bounces ? engine::easings::out_bounce : engine::easings::out_sine,
                            .on_complete = while_alive(bin, item, [&bin, &item] { end_in_bin(bin, item); })});
}

void take(room_item& bin, room_item& item, const bin_manner& manner) {
    take_for_good(bin, item, bin);
    if (manner.when_taken) sounds::play_sound(manner.sound);
    item.create_transition("drop", item,
                           {.x = 0,
                            .y = bin.control_data.insert_bounds->drop_y.value_or(0),
                            .time = glide,
                            .shape = engine::easings::out_sine,
                            .on_complete =
                                while_alive(bin, item, [&bin, &item, manner] { sink(bin, item, manner); })});
}

// Litter that the room came with; food from there comes again at the next visit.
bool is_litter(const room_item& item) {
    const auto& placed = item.room_ref->layout.room_items_def;
    return item.properties.value("kind", "").starts_with("trash_") && !item.was_food &&
           std::ranges::find(placed, item.idx, &item_placement::name) != placed.end();
}

}  // namespace

void hold_in_bin(room_item& bin, room_item& item, engine::group& into) {
    item.busy = true;
    item.dont_save_me = true;
    for (auto name : {"drop", "drop_x", "scale"}) item.cancel_transition(name);
    into.insert_in_place(item);
    item.move_to(&bin, room_item::stay::in_passing);
}

void take_for_good(room_item& bin, room_item& item, engine::group& into) {
    item.touch = nullptr;
    bin.room_ref->remove_from_state(item);
    if (is_litter(item)) bin.room_ref->set_state(item.idx, {{"gone", true}});
    hold_in_bin(bin, item, into);
}

void end_in_bin(room_item& bin, room_item& item) {
    bin.destroy_item(item.idx);
    shut_bin(bin);
}

void add_swallowing(room_item& bin, const bin_manner& manner) {
    bin.insert_item = [&bin, manner](room_item& item, const insert_request& request) -> insert_answer {
        const insert_bounds& bounds = *bin.control_data.insert_bounds;
        const float x = bin.to_local(item.to_content({})).x + request.beside.x;
        if (!bin.layer("back") || item.as_hero() || bin.items.contains(item.idx) || x < bounds.inside().box.x_min ||
            x > bounds.inside().box.x_max) {
            utils::print_debug("COMMON FUNCTIONS", "not for this bin", item.idx);
            return {};
        }
        const insert_answer answer{insert_answer::inserted, bin.to_content({0, bounds.drop_y.value_or(0)})};
        if (request.check_only) return answer;
        if (bin.open.present() && bin.is_opened != true) return {};
        take(bin, item, manner);
        return answer;
    };
}

void add_bin_functions(room_item& bin) {
    add_swallowing(bin, {.sound = "trashcan_in", .when_taken = true, .fall = 750, .bounces = true});
    auto& sound = bin.own<engine::play_id>();
    bin.open = [&bin, &sound](bool on, bool no_anim) {
        bin.cancel_transition("anim_tr1");
        show_either(bin, on, "opened", "closed");
        bin.is_opened = on;
        bin.set_scale(1);
        if (no_anim) return;
        sounds::stop_play_sound(sound, on ? "trashcan_open" : "trashcan_close");
        bin.x_scale = 1.04f, bin.y_scale = on ? 0.9f : 1.04f;
        bin.create_transition("anim_tr1", bin,
                              {.x_scale = 1, .y_scale = 1, .time = 500, .shape = engine::easings::out_bounce});
    };
    open_on_tap(bin);
}
