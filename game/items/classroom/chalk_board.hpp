// The blackboard. Chalk rubbed over it brings out a ready picture, the sponge wipes it away, and it is found as it was
// left: half drawn, half wiped.
#pragma once

#include <optional>

#include "game/rooms/room_item.hpp"

namespace classroom {

class chalk_board {
public:
    explicit chalk_board(room_item& item);

    static chalk_board* in(room_object& room);     // null: this room has none

    // A stroke of a tool adds so much of the picture, or takes it away. Answers how much there is of it now, up to 1;
    // nothing when the tool isn't over the board or nothing is left to do.
    std::optional<float> stroke(const room_item& tool, float part);

    room_item& item;

private:
    void set_drawing(int id, float progress);
    engine::display_object& drawing(int id) const { return item.part("drawing_" + std::to_string(id)); }

    const int count_;
    int id_ = 0;                                   // 0: none yet
    float progress_ = 0;
};

// Chalk and sponge look otherwise while a finger has them.
void show_touched(room_item& tool, std::string_view lying, const item_event& event);

}  // namespace classroom
