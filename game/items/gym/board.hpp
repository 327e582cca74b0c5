// The exercise board: whistles queue up to five exercises on it, and the heroes on the playground's spots do them
// together, one after the other. When nothing is left they catch their breath.
#pragma once

#include <vector>

#include "game/items/gym/exercise_card.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

class exercise_board {
public:
    explicit exercise_board(room_item& item);

    void add_animation(int exercise);      // 1 to 4

private:
    void refresh();
    void begin_next();
    void exercise();
    void rest();
    void dismiss();
    void on_edit(bool on);

    room_item& item_;
    std::vector<int> exercise_queue_;      // the first one is being done
    std::vector<engine::ref<exercise_card>> cards_;
    std::optional<double> ends_at_;        // game time of the exercise's end, while the yard is decorated
};

}  // namespace gym
