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

void shut_later(room_item& item, const char* timer, double ms, bool room_item::*force_opened) {
    if (!(item.*force_opened) || item.timers[timer].running()) return;
    item.create_timer(timer, ms, [&item, force_opened] {
        if (std::exchange(item.*force_opened, false)) item.open(false);
    });
}

void force_open(room_item& item, const char* timer, bool room_item::*force_opened) {
    item.cancel_timer(timer);
    if (item.is_opened.value_or(false) || !item.open.present()) return;
    item.*force_opened = true;
    item.open(true);
}

void light(engine::display_object& highlight, room_item& door, float alpha) {
    if (!std::exchange(highlight.visible, true)) highlight.alpha = 0;
    if (door.transitions["char_drop"].end_of(highlight.alpha).value_or(highlight.alpha) == alpha) return;  // or will be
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

// It swallows something, or the next thing is held over it.
bool is_in_use(const room_item& bin) {
    const room_item* carried = bin.room_ref->heroes.eyes_follow_object.get();
    return (carried && carried->in_bin == &bin) || std::ranges::any_of(bin.items, [](const auto& part) {
               const auto* item = dynamic_cast<const room_item*>(part.second.get());
               return item && item->busy;
           });
}

}  // namespace

room_item* check_bins(room_object& room, room_item& carried, point finger) {
    const hero_item* hero = room.feeding.hand_for(carried, finger).hero;
    const room_item* const taker = would_take(room, carried);
    room_item* awaits = nullptr;
    for (room_item* bin : room.bin_objects.all()) {
        const bool is_for_hero = hero && hero->to_content({}).y > bin->to_content({}).y;
        if (bin == taker && !is_for_hero) {
            awaits = bin;
            force_open(*bin, "close_bin", &room_item::bin_force_opened);
        } else {
            shut_later(*bin, "close_bin", bin_waits, &room_item::bin_force_opened);
        }
    }
    return awaits;
}

void shut_bin(room_item& bin) {
    if (!bin.bin_force_opened || is_in_use(bin)) return;
    bin.bin_force_opened = false;
    bin.open(false);
}

void shut_bins(room_object& room) {
    for (room_item* bin : room.bin_objects.all())
        if (!is_in_use(*bin)) shut_later(*bin, "close_bin", bin_waits, &room_item::bin_force_opened);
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
            force_open(*door, "close_door", &room_item::force_opened);
        } else {
            shut_later(*door, "close_door", door_waits, &room_item::force_opened);
        }
        if (!inside || !released || !button) continue;
        go_through(room, *door, *button, hero);
        released = false;  // only the first door takes him
    }
}
