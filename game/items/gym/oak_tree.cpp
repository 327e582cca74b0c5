/*
 * Extends the common fruit tree with snow caps and a squirrel that plays when tapped.
 */
#include "engine/display/sprite.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/gym/gym.hpp"
#include "game/items/gym/tree.hpp"

namespace gym {

// Somebody lives in it.
void add_oak_tree_functions(room_item& oak) {
    add_fruit_tree(oak);
    // The hook already set is captured before it is replaced. It runs first, so the snow ends up
    // in front of the fruit.
    oak.post_create_next_frame = [&oak, hang_fruit = oak.post_create_next_frame] {
        hang_fruit();
        for (auto cap : {"snow_1", "snow_2"})
            if (auto* snow = oak.item(cap)) snow->to_front();
    };
    for (auto cap : {"snow_1", "snow_2"}) show_if_drawn(oak, cap, tavrin_settings.pack("christmas"));

    auto& squirrel = oak.part<engine::sprite>("squirrel");
    oak.on_touch = [shake = oak.on_touch, &squirrel](const item_event& event) {
        // Touches on other parts go on to the tree's earlier handler.
        if (event.part != &squirrel) return shake(event);
        if (!event.ended() || squirrel.playing()) return;
        sounds::play_sound("acorn_tree_squirel_touch");
        squirrel.play();
    };
}

}  // namespace gym
