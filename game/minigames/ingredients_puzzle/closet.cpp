/*
 * Sets the bubble grid into the closet's middle layer and moves the door along y, where 0 is shut
 * and the screen's upper edge is open.
 */
#include "game/minigames/ingredients_puzzle/closet.hpp"

#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/ingredients_puzzle/definitions.hpp"

namespace ingredients_puzzle {

closet::closet(std::vector<int> colors) {
    for (const char* name : {"back", "middle", "front"}) add_layer(name);
    load_def(pictures("closet_pictures"));
    add_item<bubble_grid>("game", *layers["middle"], std::move(colors));
}

void closet::open_door() {
    sounds::play_sound("lid_open");
    move_door(to_local({0, engine::screen::play_area().y_min}).y);
}

void closet::close_door(std::function<void()> then) {
    // Comes before the door moves, so that no tap pops a bubble behind it.
    game().finish();
    sounds::play_sound("lid_close");
    move_door(0, std::move(then));
}

void closet::move_door(float y, std::function<void()> then) {
    create_transition("door", *item("closet_door"), {.y = y, .time = 1500, .shape = engine::easings::in_out_sine,
                                                     .on_complete = std::move(then)});
}

}  // namespace ingredients_puzzle
