/*
 * The installers give each door its sounds and looks, and in three of the four a check that may
 * refuse to move it. All but the toilet door also pass a follow-up, which brings touch areas and
 * the round button in line with the new state, and in two of them the sign. Taps go through
 * door.open, so the check and the follow-up stay in one place. Each installer finishes by putting
 * the door in its shut state, either with a silent door.open or by setting is_opened itself.
 */
#include "engine/scenes.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/doors.hpp"
#include "game/items/common/pop_in.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/round_button.hpp"

namespace hall {

namespace {

void take_taps(room_item& item, std::string_view part, bool on) {
    if (auto* found = item.item(part)) found->touchable = on;
}

// A room may draw an open wing as an item of its own, in front of what stands behind it, instead of the door's own.
// Answers whether it does.
bool show_separate(room_item& door, std::string_view own, std::string_view name, bool on) {
    // The own wing gets alpha 0 for both values of on, so wherever the room has its separate item,
    // only that item shows the wing.
    room_item* wing = door.room_ref->find(name);
    if (wing) wing->visible = on, door.part(own).alpha = 0;
    return wing != nullptr;
}

// The way through leads somewhere only when that scene exists.
bool leads_on(const round_button& way) { return engine::scenes::defined(way.params.scene); }

// A sign may hang elsewhere while the door stands open.
void hang_sign(room_item& door, bool open) {
    auto* sign = door.item("arrows");
    if (!sign) return;
    const engine::json& places = door.part_data("arrows");
    // A missing entry falls back to the current position, not to the original one: with x_opened
    // but no x_closed the sign stays at its opened place after the door shuts.
    sign->x = places.value(open ? "x_opened" : "x_closed", sign->x);
    sign->y = places.value(open ? "y_opened" : "y_closed", sign->y);
}

void show_way(room_item& door, round_button& way, bool on, bool silent) {
    constexpr double ajar = 80, seen = 450;    // ms until the door stands open enough, and the way through is there
    way.visible = on;
    // Shutting and silent changes set the visibility only. They start no timer, so a tap straight
    // afterwards counts.
    if (!on || silent) return;
    pop_in(way, ajar);
    // The timer does nothing when it fires. It is a clock for open_on_calm_tap, which ignores taps
    // for the 450 ms it runs.
    door.create_timer("way_appears", seen, [] {});
}

// Kept with the door between taps, so that a new refusal can stop the sound of the one before.
struct deny_sound {
    engine::play_id id;
};

// Who taps twice in a hurry has opened it, and doesn't shut it again.
void open_on_calm_tap(room_item& door) {
    door.on_touch = [&door](const item_event& event) {
        // Anything but true counts as shut, so the tap then opens the door.
        if (event.ended() && !door.timers["way_appears"].running()) door.open(door.is_opened != true);
    };
}

// Nobody is at home yet: it shakes its head.
std::function<bool(bool, bool)> is_locked(room_item& door, const round_button& way) {
    // Shutting is never refused. Whether the scene exists is asked at each attempt, so a scene
    // defined later unlocks the door without a new installation. A silent attempt is refused
    // without sound or shaking.
    return [&door, &way, &sound = door.own<deny_sound>()](bool on, bool silent) {
        if (!on || leads_on(way)) return false;
        if (silent) return true;
        sounds::stop_play_sound(sound.id, "deny_door_open");
        // Both halves aim at params.x and not at the current x, so hurried taps in the middle of a
        // shake can't make the door drift.
        door.create_transition("shake_head", door, {.x = door.params.x - 3, .time = 60, .on_complete = [&door] {
            door.create_transition("shake_head", door,
                                   {.x = door.params.x, .time = 450, .shape = engine::easings::out_elastic});
        }});
        return true;
    };
}

void show_way_on_edit(room_item& door, round_button& way) {
    // While the room is edited a shut door shows its button too, if it leads somewhere; afterwards
    // only an open one does.
    door.on_edit = [&door, &way](bool on) { way.visible = door.is_opened == true || (on && leads_on(way)); };
}

}  // namespace

void add_door_functions(room_item& door) {
    auto& way = door.part<round_button>("button");
    // The cut is at the first underscore, so door_living_room would give scene_living_room.
    // Without an underscore npos + 1 wraps to 0 and the whole idx is used.
    way.params.scene = "scene_" + door.idx.substr(door.idx.find('_') + 1);  // door_wardrobe: to the wardrobe
    add_door(door, {.open_sound = "open_door",
                    .close_sound = "close_door",
                    .refuses = is_locked(door, way),
                    .also = [&door, &way](bool on, bool silent) {
                        take_taps(door, "touch_opened", on);
                        hang_sign(door, on);
                        show_way(door, way, on, silent);
                    }});
    open_on_calm_tap(door);
    show_way_on_edit(door, way);
    // Has to come after add_door, which is given the check and the follow-up. is_locked lets it
    // pass, since it only refuses opening.
    door.open(false, true);
}

void add_door_back_functions(room_item& door) {
    auto& way = door.part<round_button>("button");
    add_door(door, {.open_sound = "open_door",
                    .close_sound = "close_door",
                    .refuses = is_locked(door, way),
                    .also = [&door, &way](bool on, bool silent) {
                        const bool separate = show_separate(door, "opened", "door_back_opened", on);
                        hang_sign(door, on);
                        // The sign hides only while the room's separate wing stands open.
                        door.part("arrows").visible = !separate || !on;
                        take_taps(door, "opened_touch", on), take_taps(door, "closed_touch", !on);
                        // With a separate wing the button stays hidden here and the way_appears
                        // timer isn't started, so the next tap shuts the door without the wait.
                        show_way(door, way, on && !separate, silent);
                    }});
    open_on_calm_tap(door);
    show_way_on_edit(door, way);
    door.open(false, true);
}

void add_door_front_functions(room_item& door) {
    auto& way = door.part<round_button>("button");
    add_door(door, {.open_sound = "big_door_open",
                    .close_sound = "big_door_close",
                    .looks = {.opened = {"opened_l", "opened_r"}, .closed = {"closed_l", "closed_r"}},
                    .also = [&door, &way](bool on, bool) {
                        show_separate(door, "opened_r", "door_front_opened_right", on);
                        // Only the left wing's answer decides about the button. Unlike the other
                        // doors, this one offers its button while it is shut.
                        if (show_separate(door, "opened_l", "door_front_opened_left", on))
                            way.visible = !on && leads_on(way);
                        take_taps(door, "closed_touch", !on);
                        for (auto part : {"opened_touch", "opened_touch_1", "opened_touch_2"}) take_taps(door, part, on);
                    }});
    door.on_touch = [&door, &sound = door.own<deny_sound>()](const item_event& event) {
        if (!event.ended()) return;
        // Toggles on every finished tap, without the wait for a calm one.
        door.open(door.is_opened != true);
        sounds::stop_play_sound(sound.id, "deny_door_open");
    };
    // No door.open runs here, so the button and the touch area of the shut door are set by hand.
    door.is_opened = false;
    way.visible = leads_on(way);
    take_taps(door, "closed_touch", true);
}

void add_door_toilet_functions(room_item& door) {
    add_door(door, {.open_sound = "wc_door_open",
                    .close_sound = "wc_door_close",
                    .looks = {.opened = {"opened_l", "opened_r"}, .closed = {"closed_l", "closed_r"}},
                    .refuses = [&door](bool on, bool) { return door.is_opened == on; }});
    // The check refuses the state the door already has, so from here open(false) is refused and
    // open(true) passes.
    door.is_opened = false;
    door.on_edit = [&door] { if (auto* towels = door.item("towel_holder")) towels->to_back(); };
}

}  // namespace hall
