/*
 * Shows the stored drawing on the canvas and pays its reward on the next frame. If the player has
 * just come from drawing, a golden shine follows once the loading screen has gone. Without a
 * stored drawing nothing is set up, so there is no payment either.
 */
#include "engine/scenes.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/items/common/stored_drawing.hpp"
#include "game/rooms/room_item.hpp"
#include "game/rooms/unlock_shine.hpp"
#include "game/ui/lib_loading_screen.hpp"

namespace artroom {

namespace {

constexpr auto& reward = game_rewards::drawing;
constexpr float size = 100;                    // of the picture on the canvas

// The painting comes to the front of its neighbours, while the shine goes to the back within it
// and so frames the picture. It is destroyed once it has faded.
void celebrate(room_item& painting) {
    painting.to_front();
    engine::group& behind = painting.add_layer("unlock_shine");
    behind.to_back();
    auto& shine = painting.add_item<unlock_shine>("unlock_shine", behind);
    shine.set_scale(2);
    shine.be_golden();                         // the wall is pale
    shine.start(true);
    shine.fade_out([&painting] { painting.destroy_item("unlock_shine"); }, 4500);
    sounds::play_sound("drawing_end_stars");
}

}  // namespace

// A new picture is celebrated when the player comes from drawing it.
void add_painting_functions(room_item& painting) {
    auto* picture = stored_drawing().show(*painting.layer("canvas"), size);
    if (!picture) return;
    painting.items["image"] = *picture;
    // Decided before the reward is paid, and handed to the hook as a copy.
    const bool fresh = engine::scenes::current() == "scene_artroom_mg2" &&
                       engine::scenes::variable(reward.variable).is_number();
    painting.post_create_next_frame = [&painting, fresh] {
        reward.pay();
        if (fresh) lib_loading_screen::when_gone(painting, [&painting] { celebrate(painting); });
    };
}

}  // namespace artroom
