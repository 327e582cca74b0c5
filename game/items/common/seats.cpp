#include "game/items/common/seats.hpp"

#include <cmath>

#include "game/frame/sounds.hpp"
#include "game/rooms/room_object.hpp"

void add_chair_functions(room_item& chair) {
    chair.after_insert = [&chair] { chair.room_ref->heroes.check_char_conversation(chair); };
}

namespace {

void squeeze(room_item& pillow, engine::play_id& sound) {
    if (pillow.transitions["squeeze"].running()) return;
    sounds::stop_play_sound(sound, "pillow_touch");
    const float width = pillow.x_scale, height = pillow.y_scale;
    pillow.x_scale = std::copysign(0.95f, width), pillow.y_scale = 0.95f;
    pillow.create_transition("squeeze", pillow,
                             {.x_scale = width, .y_scale = height, .time = 500, .shape = engine::easings::out_sine});
}

}  // namespace

void add_pillow_functions(room_item& pillow) {
    add_chair_functions(pillow);
    auto& sound = pillow.own<engine::play_id>();
    pillow.on_touch = [&pillow, &sound](const item_event& event) { if (event.ended()) squeeze(pillow, sound); };
}
