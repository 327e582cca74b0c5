#include "engine/scenes.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/round_button.hpp"

namespace hall {

namespace {

void show(room_item& item, std::string_view part, bool on) {
    if (auto* found = item.item(part)) found->visible = on;
}

void take_taps(room_item& item, std::string_view part, bool on) {
    if (auto* found = item.item(part)) found->touchable = on;
}

// A room may draw an open wing as an item of its own, in front of what stands behind it. Answers whether it does.
bool show_separate(room_item& door, std::string_view name, bool on) {
    room_item* wing = door.room_ref->find(name);
    if (wing) wing->visible = on;
    return wing != nullptr;
}

// The way through leads somewhere only when that scene exists.
bool leads_on(const round_button& way) { return engine::scenes::defined(way.params.scene); }

// A sign may hang elsewhere while the door stands open.
void hang_sign(room_item& door, bool open) {
    const auto found = door.part_data.find("arrows");
    if (found == door.part_data.end()) return;
    auto& sign = door.part("arrows");
    sign.x = found->second.value(open ? "x_opened" : "x_closed", sign.x);
    sign.y = found->second.value(open ? "y_opened" : "y_closed", sign.y);
}

// Nobody is at home yet.
void shake_head(room_item& door, engine::play_id& sound, bool silent) {
    if (silent) return;
    sounds::stop_play_sound(sound, "deny_door_open");
    door.create_transition("shake_head", door, {.x = door.params.x - 3, .time = 60, .on_complete = [&door] {
        door.create_transition("shake_head", door,
                               {.x = door.params.x, .time = 450, .shape = engine::easings::out_elastic});
    }});
}

void show_way_on_edit(room_item& door, round_button& way) {
    door.on_edit = [&door, &way](bool on) { way.visible = door.is_opened == true || (on && leads_on(way)); };
}

}  // namespace

void add_door_functions(room_item& door) {
    auto& sound = door.own<engine::play_id>();
    auto& way = door.part<round_button>("button");
    way.params.scene = "scene_" + door.idx.substr(door.idx.find('_') + 1);  // door_wardrobe: to the wardrobe
    door.open = [&door, &sound, &way](bool on, bool silent) {
        if (on && !leads_on(way)) return shake_head(door, sound, silent);
        door.is_opened = on;
        show(door, "opened", on), show(door, "closed", !on);
        take_taps(door, "touch_opened", on);
        hang_sign(door, on);
        if (!silent) sounds::stop_play_sound(sound, on ? "open_door" : "close_door");
        way.visible = on;
        door.report();
    };
    open_on_tap(door);
    show_way_on_edit(door, way);
    door.open(false, true);
}

void add_door_back_functions(room_item& door) {
    auto& sound = door.own<engine::play_id>();
    auto& way = door.part<round_button>("button");
    door.open = [&door, &sound, &way](bool on, bool silent) {
        if (on && !leads_on(way)) return shake_head(door, sound, silent);
        door.is_opened = on;
        const bool separate = show_separate(door, "door_back_opened", on);
        show(door, "opened", on && !separate), show(door, "closed", !on);
        show(door, "arrows", !separate || !on);
        take_taps(door, "opened_touch", on), take_taps(door, "closed_touch", !on);
        way.visible = on && !separate;
        if (!silent) sounds::stop_play_sound(sound, on ? "open_door" : "close_door");
        door.report();
    };
    open_on_tap(door);
    show_way_on_edit(door, way);
    door.open(false, true);
}

void add_door_front_functions(room_item& door) {
    auto& sound = door.own<engine::play_id>();
    auto& way = door.part<round_button>("button");
    door.open = [&door, &way](bool on, bool silent) {
        door.is_opened = on;
        const bool left = show_separate(door, "door_front_opened_left", on);
        const bool right = show_separate(door, "door_front_opened_right", on);
        if (left) way.visible = !on && leads_on(way);
        show(door, "opened_l", on && !left), show(door, "opened_r", on && !right);
        show(door, "closed_l", !on), show(door, "closed_r", !on);
        take_taps(door, "closed_touch", !on);
        for (auto part : {"opened_touch", "opened_touch_1", "opened_touch_2"}) take_taps(door, part, on);
        if (!silent) sounds::play_sound(on ? "big_door_open" : "big_door_close");
        door.report();
    };
    door.on_touch = [&door, &sound](const item_event& event) {
        if (!event.ended()) return;
        door.open(door.is_opened != true);
        sounds::stop_play_sound(sound, "deny_door_open");
    };
    door.is_opened = false;
    way.visible = leads_on(way);
    take_taps(door, "closed_touch", true);
}

void add_door_toilet_functions(room_item& door) {
    auto& sound = door.own<engine::play_id>();
    door.is_opened = false;
    door.open = [&door, &sound](bool on, bool silent) {
        if (door.is_opened == on) return;
        door.is_opened = on;
        for (auto wing : {"opened_l", "opened_r"}) show(door, wing, on);
        for (auto wing : {"closed_l", "closed_r"}) show(door, wing, !on);
        if (!silent) sounds::stop_play_sound(sound, on ? "wc_door_open" : "wc_door_close");
        door.report();
    };
    open_on_tap(door);
    door.on_edit = [&door] { if (auto* towels = door.item("towel_holder")) towels->to_back(); };
}

}  // namespace hall
