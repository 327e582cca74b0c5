// Everything that a kind of item can do differently: one slot for each hook, called by the room engine at the moment
// told here. Where container and content both have a say, the content's hook ends in _into or _from.
#pragma once

#include "engine/easing.hpp"
#include "game/frame/hook.hpp"
#include "game/rooms/control_bounds.hpp"
#include "game/rooms/item_event.hpp"

// Where a released item comes down, in content coordinates.
struct landing {
    float y = 0;
    std::optional<float> x;                // absent: where it is
    bool on_floor = true;                  // false: a container took it
    enum class side { none, left, right, up, down } side = side::none;  // of the obstacle it was moved away from
};

struct insert_request {
    bool no_anim = false;                  // at once, also into a closed container
    engine::group* layer = nullptr;        // instead of the layer "inside"; implies no_anim
    bool check_only = false;               // only asks: nothing moves
    bool back = false;                     // to where it lay, whatever is there
    engine::point beside = {};             // as if the item were let go that much beside where it is
};

struct insert_answer {
    enum { refused, inserted, to_floor } result = refused;
    engine::point place = {};     // where it rests, in content coordinates
    std::optional<float> r = {};  // turned so; absent: as it is
    explicit operator bool() const { return result != refused; }
};

// What a container changes about one insert.
struct insert_place {
    std::optional<float> x, y, r, left_w, right_w;
    engine::easing drop_easing;
    std::optional<float> drop_time;
};

struct item_hooks {
    // Building
    hook<void()> post_add_item;            // the item is in the room's lists
    hook<void()> post_create_next_frame;   // the whole room stands; for later items a step after creation

    // Touch
    hook<void(const item_event&)> on_touch;
    hook<void(const item_event&)> on_tap;            // of a moveable item, picked up only once the finger has moved
    hook<void(const item_event&)> super_on_touch;    // food: its own touch, after the room's feeding
    hook<bool()> eat_instead_of_hold;
    hook<bool()> is_empty;
    hook<void(bool on)> on_enable;

    // Moving and landing
    hook<void(landing&, const item_event&)> on_drop; // may change where it lands
    hook<void(bool restoring)> after_drop;           // it rests on the floor
    hook<void(float height)> bounce;                 // takes over the end of a fall
    hook<void(float volume)> on_drop_reached;        // each touch-down: 1, 0.5, …
    hook<void(float ms)> before_snap;
    hook<void()> on_snap;

    // Containers
    hook<insert_answer(room_item&, insert_request)> insert_item;
    hook<bool(room_item&, engine::point at)> cant_insert;  // let go there, in content coordinates
    hook<bool()> takes_items;                        // decides alone whether it counts as open
    hook<insert_place(room_item&, bool check_only, float left_w, float right_w, engine::point at)> on_insert;
    hook<void(room_item&, bool no_anim)> before_insert, after_insert;  // no_anim: also of who is put back on his seat
    hook<void(room_item&, bool dragged)> on_remove, after_remove;
    hook<void(std::string_view idx, std::optional<float> y)> reorder_items;
    hook<engine::box(engine::box, float dx, float fraction, room_item& dropped, engine::point at)> get_obstacle_bounds;
    hook<engine::box(engine::box)> calc_char_container_obstacle_bounds;
    hook<void()> child_bounds_recalc;                // the stack that it belongs to has changed
    hook<hero_item*()> get_character;

    // What is inside
    hook<void(room_item& container, bool no_anim)> before_insert_into, after_insert_into;
    hook<void(room_item& container)> on_remove_from, after_remove_from;

    // Food and tables
    hook<bool(room_item& eater)> eat_this;           // true: it saw to the eating itself
    hook<void(room_item& eater)> on_eat;
    hook<void(std::string_view side)> set_dirty;

    // Doors, lamps, edit mode
    hook<void(bool on, bool no_anim)> open;
    hook<void(int door, bool on, bool no_anim)> open_door;  // of an item with several, from 0
    hook<void(bool on, bool no_anim)> turn;
    hook<void(bool on, bool replaced, bool owned)> on_edit;
    hook<void()> before_edit_destroy;
    hook<void(float fraction, float slider_x)> set_color;

    // Restoring and scrolling
    hook<void()> before_restore, on_restore, post_restore;
    hook<void(float fraction)> pos_update;           // 0 at the room's left end, 1 at its right end
    hook<void()> place;                              // a new stain

    // Tilting pictures, and instruments
    hook<void()> on_began, on_ended, on_slide_back;
    hook<void(const item_event&)> on_instrument_remove;  // out of a hero's hands, by `character`
};
