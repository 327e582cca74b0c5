/*
 * Lets pieces of one kind be stacked on each other to any height. Every piece knows its neighbours
 * above and below, and the hooks for inserting and removing keep these links. Whenever a link
 * changes, the snap areas of the stacks concerned are worked out anew from the lowest piece up.
 */
#include <set>

#include "game/items/common/common.hpp"
#include "game/rooms/room_object.hpp"

namespace {

struct stack_piece {
    engine::ref<room_item> top, bottom;
    float catches_until = 0;               // the lower edge of its snap area when it lies alone
    bool waits_for_restore = false;        // links made while the room is built would be made twice
};

void catch_above(room_item& piece) {
    std::set<room_item*> seen;
    room_item* lowest = &piece;
    // The set ends the walk if the links ever form a ring; the same holds for the way up.
    while (lowest->state<stack_piece>().bottom && seen.insert(lowest).second)
        lowest = lowest->state<stack_piece>().bottom.get();
    seen.clear();
    float edge = lowest->state<stack_piece>().catches_until;
    for (room_item* next = lowest; next && seen.insert(next).second; next = next->state<stack_piece>().top.get()) {
        area& snap = *next->control_data.snap_bounds->shape;
        snap = area(engine::box{snap.box.x_min, snap.box.y_min, snap.box.x_max, edge});
        // The edge is in each piece's own coordinates. If the lowest catches down to 0 and each
        // takes the next at y = -30, the areas end at 0, 30 and 60: all at the height of the
        // lowest one's edge.
        edge -= next->control_data.insert_bounds->y.value_or(0);
    }
}

void link(room_item& lower, room_item& upper, bool on) {
    lower.container_is_full = on;
    lower.state<stack_piece>().top = on ? &upper : nullptr;
    upper.state<stack_piece>().bottom = on ? &lower : nullptr;
    // After a separation these are two stacks, so each needs its own walk; that is why the links
    // are changed first.
    for (room_item* piece : {&upper, &lower}) catch_above(*piece);
    for (room_item* piece : {&upper, &lower}) piece->child_bounds_recalc();
}

}  // namespace

void add_multi_stack_insert_functions(room_item& piece) {
    if (!piece.control_data.snap_bounds || !piece.control_data.insert_bounds || !piece.control_data.snap_bounds->shape)
        throw std::runtime_error(piece.id + " stacks, but has no snap_bounds and insert_bounds");
    stack_piece& state = piece.own<stack_piece>();
    // Taken before any link is made, since catch_above overwrites the shape itself.
    state.catches_until = piece.control_data.snap_bounds->shape->box.y_max;
    state.waits_for_restore = !piece.room_ref->get_state(piece.idx).is_null();

    auto is_like = [&piece](const room_item& other) {
        return other.stack_kind == piece.stack_kind && other.owned<stack_piece>();
    };
    piece.cant_insert = [&piece, is_like](room_item& other) {
        return is_like(other) && !piece.layer("inside")->children().empty();
    };
    piece.after_insert = [&piece, &state, is_like](room_item& other) {
        if (!state.waits_for_restore && is_like(other)) link(piece, other, true);
    };
    piece.on_remove = [&piece, &state, is_like](room_item& other, bool dragged) {
        if (dragged && !state.waits_for_restore && is_like(other)) link(piece, other, false);
    };
    // Old links are dropped and the waiting ends, so inserts from here on make links again.
    piece.before_restore = [&state] { state.waits_for_restore = false, state.bottom = state.top = nullptr; };
    piece.on_destroy = [&piece] { piece.room_ref->set_state(piece.idx, nullptr); };
}
