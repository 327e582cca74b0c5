/*
 * Seats the guests of the layout for the first visit and plays the intro once the scene calls for
 * it. Preparing writes the guests into the roster and the room's state, saves both and locks
 * touch; playing slides the room along and starts a timer for each wave. Touch stays locked until
 * the slide ends, completed or not.
 */
#include "game/rooms/first_visit.hpp"

#include "game/frame/session.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_loading_screen.hpp"

using engine::json;

namespace {

void wave(room_object& room, int id) {
    // Looked up only when the timer fires, so a guest who is no longer in the room is passed over.
    hero_item* hero = room.heroes.find(id);
    if (!hero) return;
    hero_character& character = hero->character;
    character.set_animation_mode("wave_start");
    character.on_complete = [&character](std::string_view) { character.last_speaking_time = -10000; };
}

void finish(room_wrapper& wrapper, bool success) {
    lib_interface::disable_touch(false);
    if (success) {
        wrapper.update_room = false;
        wrapper.room()->slide_touch_ended();
    }
    engine::events::dispatch({"intro_event", {{"phase", "finished"}, {"success", success}}});
}

void play(room_wrapper& wrapper) {
    // The flag is cleared and saved only after the loading screen has gone, so a start that ends
    // before that leaves it set.
    lib_loading_screen::when_gone(wrapper, [] {
        session.intro_unseen = false;
        utils::saveSession();
    });
    lib_interface::leave_disabled_on_create = false;
    room_object& room = *wrapper.room();
    // Brings the layout's view to the middle: 800 visible and a view of 1200 give 400 - 1200 =
    // -800.
    wrapper.slide_to(wrapper.visible_width() / 2 - room.layout.first_visit.view, 3500, engine::easings::out_sine,
                     [&wrapper](bool completed) { finish(wrapper, completed); }, 100);
    for (const auto& guest : room.layout.first_visit.guests)
        room.create_timer("wave_" + guest.chair, guest.waves_after, [&room, id = guest.id] { wave(room, id); });
}

}  // namespace

void prepare_first_visit(room_scene& scene) {
    is_first_run = false;
    room_object& room = *scene.wrapper()->room();
    for (const auto& guest : room.layout.first_visit.guests) {
        hero_record* record = services::lib_inventory.find(guest.id);
        if (!record) continue;
        record->current_room = room.room_name;
        room.state.merge("character_" + std::to_string(guest.id),
                         {{"char_table", {{"id", guest.id}, {"is_sitting", true}}},
                          {"position", {{"x", 0}, {"y", -24}, {"in_container", true}, {"parent_idx", guest.chair}}}});
    }
    // There is no second intro: who is killed in the middle of it finds them at the next start.
    room.state.save();
    services::lib_inventory.save_data();
    lib_interface::disable_touch(true);
    lib_interface::leave_disabled_on_create = true;
    scene.first_run_intro = [&scene] { if (scene.wrapper()) play(*scene.wrapper()); };
}
