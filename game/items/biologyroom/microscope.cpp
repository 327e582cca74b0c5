#include "engine/display/picture.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/items/common/hint.hpp"
#include "game/rooms/room_item.hpp"

namespace biologyroom {

namespace easings = engine::easings;

// A hop, with a hint at the button that leads to its game.
static void hop(room_item& microscope) {
    if (microscope.transitions["hop"].running()) return;
    hint_at_button(microscope);
    sounds::play_sound("microscope_touch");
    auto &body = microscope.part("microscope"), &shadow = microscope.part("shadow");
    const float ground = body.y;
    create_chain(microscope, "hop", body,
                 {{.x_scale = 1.2f, .y_scale = 0.8f, .time = 100, .shape = easings::out_sine},
                  {.y = ground - 30, .x_scale = 0.9f, .y_scale = 1.1f, .time = 200, .shape = easings::out_sine},
                  {.y = ground, .x_scale = 1.2f, .y_scale = 0.8f, .time = 200, .shape = easings::in_sine},
                  {.x_scale = 1, .y_scale = 1, .time = 500, .shape = easings::out_elastic}});
    create_chain(microscope, "shadow", shadow,
                 {{.x_scale = 1.1f, .y_scale = 1.1f, .time = 100, .shape = easings::out_sine},
                  {.alpha = 0.5f, .x_scale = 0.3f, .y_scale = 0.3f, .time = 200, .shape = easings::out_sine},
                  {.alpha = 1, .x_scale = 1.2f, .y_scale = 1.2f, .time = 200, .shape = easings::in_sine},
                  {.x_scale = 1, .y_scale = 1, .time = 500, .shape = easings::out_elastic}});
}

void add_microscope_functions(room_item& microscope) {
    microscope.part<engine::picture>("microscope").move_anchor(0.5f, 1);
    microscope.on_touch = [&microscope](const item_event& event) { if (event.ended()) hop(microscope); };
    microscope.post_create_next_frame = [] { game_rewards::merging.pay(); };
}

}  // namespace biologyroom
