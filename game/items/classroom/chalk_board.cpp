/*
 * Keeps one picture at a time and shows how much of it there is by its opacity. Tools reach the
 * board through in and change it by stroke, with a positive or a negative part. The change itself
 * is made by set_drawing, which is also the replay for what stroke remembers, so the board can be
 * brought back half drawn.
 */
#include "game/items/classroom/chalk_board.hpp"

#include <cmath>

#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/rooms/room_object.hpp"

namespace classroom {

chalk_board::chalk_board(room_item& item) : item(item), count_(tavrin_settings.pack("christmas") ? 4 : 3) {
    item.replays["set_drawing"] = replay::from([this](int id, float progress) { set_drawing(id, progress); });
    item.on_destroy = [] { end_effect("finish_clean"); };
}

chalk_board* chalk_board::in(room_object& room) {
    room_item* board = room.find("chalk_board");
    return board ? board->owned<chalk_board>() : nullptr;
}

void chalk_board::set_drawing(int id, float progress) {
    // An id without a picture, such as 0 or one this board lacks, changes nothing.
    if (id < 1 || !item.item("drawing_" + std::to_string(id))) return;
    if (id_) drawing(id_).visible = false;
    id_ = id, progress_ = std::clamp(progress, 0.0f, 1.0f);
    drawing(id_).visible = true;
    drawing(id_).alpha = progress_;
}

std::optional<float> chalk_board::stroke(const room_item& tool, float part) {
    constexpr engine::point reach{70, 35};
    const engine::point at = tool.to_content({}), middle = item.to_content({});
    // A stroke counts less than 70 to either side of the board's origin and less than 35 above or
    // below it.
    if (std::abs(at.x - middle.x) >= reach.x || std::abs(at.y - middle.y) >= reach.y) return {};
    if (part > 0 ? progress_ >= 1 : progress_ <= 0) return {};

    const bool fresh = progress_ <= 0;             // never the picture that was just wiped away
    // At 0 another picture is picked; at 0.4 a stroke of 0.005 keeps the picture and brings it to
    // 0.405.
    set_drawing(fresh ? utils::different_random(count_, id_) : id_, progress_ + part);
    if (progress_ <= 0) play_effect("finish_clean", item);
    // The name and the order of the values must match the replay set up in the constructor.
    item.remember("set_drawing", id_, progress_);
    return progress_;
}

void show_touched(room_item& tool, std::string_view lying, const item_event& event) {
    if (!tool.item("touched")) return;
    if (event.moved()) show_either(tool, true, "touched", lying);
    else if (event.ended()) show_either(tool, false, "touched", lying);
}

void add_chalk_board_functions(room_item& item) { item.own<chalk_board>(item); }

}  // namespace classroom
