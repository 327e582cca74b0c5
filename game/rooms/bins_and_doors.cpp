#include "game/rooms/bins_and_doors.hpp"

#include "engine/display/sprite.hpp"
#include "engine/scenes.hpp"
#include "game/rooms/debug_draw.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/lib_items.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/round_button.hpp"

using engine::point;

namespace {

constexpr double bin_waits = 500, door_waits = 100, fade = 150;

void shut_later(room_item& item, const char* timer, double ms, engine::ref<room_item> room_item::*opened_for) {
    if (item.timers[timer].running()) return;
    item.create_timer(timer, ms, [&item, opened_for] {
        if (!(item.*opened_for)) return;
        item.*opened_for = nullptr;
        item.open(false);
    });
}

void open_for(room_item& item, room_item& carried, const char* timer, engine::ref<room_item> room_item::*opened_for) {
    item.cancel_timer(timer);
    if (item.is_opened.value_or(false) || !item.open.present()) return;
    item.*opened_for = carried;
    item.open(true);
}

void light(engine::display_object& highlight, room_item& door, float alpha) {
    if (!std::exchange(highlight.visible, true)) highlight.alpha = 0;
    door.create_transition("char_drop", highlight, {.alpha = alpha, .time = fade, .shape = engine::easings::in_sine});
    if (auto* sprite = dynamic_cast<engine::sprite*>(&highlight)) alpha == 1 ? sprite->play() : sprite->pause();
}

void go_through(room_object& room, room_item& door, round_button& button, hero_item& hero) {
    room.cancel_timer(hero.idx + "save");  // he isn't saved in the room that he leaves
    lib_items::char_to_next_room = hero.hero_id;
    const bool shown = button.visible;
    button.press(true);
    button.visible = shown;
    door.cancel_timer("close_door");
}

}  // namespace

room_item* check_bins(room_object& room, room_item& carried) {
    const point at{carried.content_bounds().centre().x, carried.to_content({}).y};
    room_item* would_take = nullptr;
    for (room_item* bin : room.bin_objects.all()) {
        if (bin == &carried || !bin->control_data.insert_bounds) continue;
        const area catches = bin->control_data.snap_bounds ? bin->measure(*bin->control_data.snap_bounds)
                                                           : area(bin->content_bounds());
        const auto goes_elsewhere = [&] {
            const room_item* taker = aimed_at(room, carried);
            return taker && taker != bin;
        };
        if (!carried.not_insertable && catches.contains(at) &&
            bin->insert_item(carried, insert_request{.check_only = true}) && !goes_elsewhere()) {
            would_take = bin;
            open_for(*bin, carried, "close_bin", &room_item::bin_force_opened);
        } else {
            shut_later(*bin, "close_bin", bin_waits, &room_item::bin_force_opened);
        }
    }
    return would_take;
}

void show_char_drops(room_object& room, bool show, hero_item& hero, bool released) {
    const point at = hero.to_content({0, -40});
    for (room_item* door : room.char_door_objects.all()) {
        const auto& area = door->control_data.char_drop_area;
        auto* highlight = area ? door->item(area->item) : nullptr;
        auto* button = door->item<round_button>("button");
        const bool leads_nowhere = button && !engine::scenes::defined(button->params.scene);
        if (!highlight || leads_nowhere) continue;
        const engine::box drop =
            door->measure({.shape = area->shape, .offset = area->offset, .polygon = area->polygon}).box;
        const bool inside = drop.contains(at);
        light(*highlight, *door, !show ? 0 : inside ? 1 : 0.6f);
        if (show && inside) {
            debug_draw::drop_area(drop, at);
            open_for(*door, hero, "close_door", &room_item::force_opened);
        } else if (show) {
            shut_later(*door, "close_door", door_waits, &room_item::force_opened);
        }
        if (!inside || !released || !button) continue;
        go_through(room, *door, *button, hero);
        released = false;  // only the first door takes him
    }
}
