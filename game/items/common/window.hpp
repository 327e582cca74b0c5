// Windows with curtains that a tap opens and closes, a blind, and a sill for things. It snows behind them at Christmas.
// Who leaves the room through one has it for himself meanwhile.
#pragma once

#include "game/items/common/blind.hpp"

class room_object;

class window {
public:
    explicit window(room_item& item);

    static window* in(room_object& room);          // null: this room has none

    void make_way();                               // opens it, and keeps fingers off …
    void release();                                // … until then
    void empty_sill();                             // what stands on it falls into the room, one by one
    engine::group& outside() const { return *item_.layer("back"); }  // behind the glass

private:
    void open(bool on, bool no_anim);
    void touched(const item_event& event);
    void let_through(bool on);                     // open curtains are touched at their folds alone

    room_item& item_;
    std::optional<blind> blind_;
    bool block_touch_ = false, cant_insert_items_ = false;
    engine::play_id sound_;
};

void add_window_functions(room_item& item);
