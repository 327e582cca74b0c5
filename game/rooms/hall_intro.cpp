/*
 * Seats two fixed heroes in the hall and plays the slide and the waves when the scene runs the
 * stored intro. Preparing changes the roster and the room's state and locks touch; the end of the
 * slide unlocks it and sends the event, whether it completed or not.
 */
#include "game/rooms/hall_intro.hpp"

#include "game/frame/session.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/ui/lib_interface.hpp"

using engine::json;

namespace {

// With 1000 visible the room slides to 500 - 1600 = -1100, which brings this x to the middle.
constexpr float view_centre = 1600;        // room x between the two
struct guest {
    int id;
    const char* chair;
    const char* timer;
    double waves_after;                    // ms
};
// The times count from the start of the slide, so the second wave comes 800 ms after the first.
constexpr guest guests[] = {{1, "chair_mini1", "wave_1", 3000}, {5, "chair_mini2", "wave_2", 3800}};

void wave(room_object& room, int id) {
    hero_item* hero = room.heroes.find(id);
    if (!hero) return;
    hero_character& character = hero->character;
    // Has to come before the wave is set, or the wave itself would be the mode to go back to.
    character.save_last_animation_mode();
    character.set_animation_mode("wave_start");
    character.go_to_last_animation_mode = true;
    character.on_complete = [&character](std::string_view) { character.last_speaking_time = -10000; };
}

void finish(room_wrapper& wrapper, bool success) {
    lib_interface::disable_touch(false);
    // A slide that was cut short skips the settling of the room.
    if (success) {
        wrapper.update_room = false;
        wrapper.room()->slide_touch_ended();
    }
    engine::events::dispatch({"intro_event", {{"phase", "finished"}, {"success", success}}});
}

void play(room_wrapper& wrapper) {
    lib_interface::leave_disabled_on_create = false;
    wrapper.slide_to(wrapper.visible_width() / 2 - view_centre, 3500, engine::easings::out_sine,
                     [&wrapper](bool completed) { finish(wrapper, completed); }, 100);
    room_object& room = *wrapper.room();
    for (const guest& guest : guests)
        room.create_timer(guest.timer, guest.waves_after, [&room, id = guest.id] { wave(room, id); });
}

}  // namespace

void prepare_hall_intro(room_scene& hall) {
    is_first_run = false;
    room_object& room = *hall.wrapper()->room();
    for (const guest& guest : guests) {
        hero_record* record = services::lib_inventory.find(guest.id);
        if (!record) continue;
        record->current_room = room.room_name;
        // Replaces whatever the state held for this hero, so an earlier place of his is gone.
        room.state.items()["character_" + std::to_string(guest.id)] = {
            {"char_table", {{"id", guest.id}, {"is_sitting", true}}},
            {"position", {{"x", 0}, {"y", -24}, {"in_container", true}, {"parent_idx", guest.chair}}}};
    }
    lib_interface::disable_touch(true);
    lib_interface::leave_disabled_on_create = true;
    hall.first_run_intro = [&hall] { if (hall.wrapper()) play(*hall.wrapper()); };
}
