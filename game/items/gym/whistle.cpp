#include "game/frame/sounds.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/gym/board.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_easings.hpp"

namespace gym {

void add_whistle_functions(room_item& whistle) {
    auto& sound = whistle.own<engine::play_id>();
    whistle.on_touch = [&whistle, &sound](const item_event& event) {
        if (!event.ended() || whistle.transitions["hop"].running()) return;
        constexpr double up = 50, down = 250;
        create_chain(whistle, "hop", whistle.part("whistle"),
                     {{.y = -10, .time = up, .shape = engine::easings::out_sine},
                      {.y = 0, .time = down, .shape = lib_easings::myOutBounceSandwich}});
        create_chain(whistle, "shadow", whistle.part("shadow"),
                     {{.x_scale = 0.8f, .y_scale = 0.8f, .time = up, .shape = engine::easings::out_sine},
                      {.x_scale = 1, .y_scale = 1, .time = down, .shape = lib_easings::myOutBounceSandwich}});
        sounds::stop_play_sound(sound, whistle.properties.value("touch_sound", ""));
        room_item* board = whistle.room_ref->find("board");
        if (auto* exercises = board ? board->owned<exercise_board>() : nullptr)
            exercises->add_animation(whistle.properties.at("animation_id"));
    };
}

}  // namespace gym
