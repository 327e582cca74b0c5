/*
 * Has the heroes checked for a conversation once a seat is inserted, and lets pillows answer the
 * end of a touch with a squeeze and a sound.
 */
#include "game/items/common/seats.hpp"

#include "game/frame/sounds.hpp"
#include "game/items/common/squeeze.hpp"
#include "game/rooms/room_object.hpp"

void add_chair_functions(room_item& chair) {
    chair.after_insert = [&chair] { chair.room_ref->heroes.check_char_conversation(chair); };
}

void add_pillow_functions(room_item& pillow) {
    add_chair_functions(pillow);
    auto& sound = pillow.own<engine::play_id>();
    pillow.on_touch = [&pillow, &sound](const item_event& event) {
        // While a squeeze still runs, quick taps start no second sound.
        if (event.ended() && squeeze(pillow, pillow)) sounds::stop_play_sound(sound, "pillow_touch");
    };
}
