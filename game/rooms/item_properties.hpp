// The properties of an item that the room engine reads; the item tables set them by these names.
// What only a kind itself reads stays in `room_item::properties`.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/events.hpp"
#include "game/frame/record.hpp"

// One name, or a list of which one is drawn each time.
struct sound_names {
    std::vector<std::string> names;

    bool empty() const { return names.empty(); }
    std::string any() const;
};

enum class char_facing { right = -1, as_it_looks = 0, left = 1 };

struct item_properties {
    // Kinds
    bool is_moveable = false;              // can be picked up, carried and dropped
    bool is_snapable = false;              // can be pulled away and flies back
    bool is_container = false;
    bool is_char_container = false;        // a seat for one hero
    bool is_char_door = false;             // heroes are carried through it into another room
    bool is_bin = false;                   // opens for what is held over it
    bool drop_check = false;               // takes part in the search for a landing place
    bool is_obstacle = false;              // nothing lands behind it
    bool is_floor = false;                 // a container in which things fall as on the floor
    bool drop_on_floor = false;            // with is_floor: it hands them on to the room's floor
    bool is_surface = false;               // always_rotate items lie down on it
    std::string stack_kind;                // "kind" in the tables: equal ones stack
    bool multi_stack_insert = false;
    std::string count_idx;                 // the room counts the living items of this key

    // Touch
    sound_names pick_sound;
    bool dont_allow_room_scroll = false;
    std::optional<float> dont_allow_room_scroll_after_ms;
    bool touch_must_end = false;           // hears the end of a drag that left it
    std::optional<float> offset_x, offset_y;  // from the middle of its bounds to its origin
    bool dont_save_me = false;

    // Landing
    bool floor_rotate = false, always_rotate = false;  // lies down on floors; on surfaces too
    bool rotate_on_right = false;
    bool lies_down() const { return floor_rotate || always_rotate; }
    float lying_angle() const { return rotate_on_right ? 90.0f : -90.0f; }
    std::optional<float> fixed_rotation;
    bool dont_bounce_on_drop = false;
    sound_names drop_sound;
    bool drop_sound_once = false;
    float calc_drop_point_y_offset = 0;
    float left_wall_offset = 0, right_wall_offset = 0;
    bool not_insertable = false;
    float visible_y_offset = 0;
    float item_offset_x = 0, item_offset_y = 0;
    std::optional<float> insert_width;     // replaces its drawn width where a container measures it

    // As a container
    std::optional<bool> is_opened;         // absent: it has no lid
    std::vector<bool> opened_doors;        // of an item with several doors, in place of is_opened
    bool enable_closed_insert = false;
    bool cant_insert_from_hand = false;
    bool clamp_by_y = false;
    bool skip_size_check = false;
    bool no_left_offset = false, no_right_offset = false;
    bool center_too_big_objects = false;
    std::vector<std::string> area_obstacles;
    bool objects_dont_go_behind = false;
    std::optional<float> characters_dont_go_behind;
    std::vector<std::string> check_others, check_before;
    bool dont_check_before_parent = false;
    bool force_drop_left = false, force_drop_right = false;
    bool hide_shadows = false;
    std::string insert_sound;

    // As a seat
    std::string animation_mode;
    char_facing char_direction = char_facing::left;
    bool dont_sit = false, dont_calc_obstacle_bounds = false;
    bool cant_hold_items = false, cant_eat = false, cant_hit = false;
    std::string at_table, table_side, other_chair;

    // In a hero's hand or mouth
    std::string hold_skin_name, hold_skin_name_left, hold_skin_name_right;
    std::string hold_animation, random_hold_animation;
    bool on_touch_before_hold = false;
    bool is_food = false, was_food = false;
    std::optional<bool> is_full;
    bool has_ice = false;
    bool is_potion = false, is_biology_potion = false;
    std::string potion_name;

    // Edit mode
    bool dont_hide_on_edit = false, default_pos_on_edit = false, leave_on_edit = false, hide_on_edit = false;
    bool open_on_edit = false;
    std::optional<bool> turn_on_edit;

    // Sound and shadow
    bool pos_sound = false;                // its sounds fade off screen
    float silent_at = 400;                 // points beyond the edge
    std::optional<float> toggle_shadow_time;
    bool drop_shadow_by_x = false;
    std::string floor_layer = "floor";

    // Lamps and pictures
    bool dont_swing = false;
    float swing_amount = 5, rotation_limit = 45;

    // Takes what it knows from a table's properties; the rest is for the kind itself.
    void read(const engine::json& table);

    RECORD_FIELDS(is_moveable, is_snapable, is_container, is_char_container, is_char_door, is_bin, drop_check,
                  is_obstacle, is_floor, drop_on_floor, is_surface, multi_stack_insert, count_idx, pick_sound,
                  dont_allow_room_scroll, dont_allow_room_scroll_after_ms, touch_must_end, offset_x, offset_y,
                  dont_save_me, floor_rotate, always_rotate, rotate_on_right, fixed_rotation, dont_bounce_on_drop,
                  drop_sound, drop_sound_once, calc_drop_point_y_offset, left_wall_offset, right_wall_offset,
                  not_insertable, visible_y_offset, item_offset_x, item_offset_y, insert_width, is_opened, opened_doors,
                  enable_closed_insert, cant_insert_from_hand, clamp_by_y, skip_size_check, no_left_offset,
                  no_right_offset, center_too_big_objects, area_obstacles, objects_dont_go_behind,
                  characters_dont_go_behind, check_others, check_before, dont_check_before_parent,
                  force_drop_left, force_drop_right, hide_shadows, insert_sound,
                  animation_mode, char_direction, dont_sit, dont_calc_obstacle_bounds, cant_hold_items, cant_eat,
                  cant_hit, at_table, table_side, other_chair, hold_skin_name, hold_skin_name_left,
                  hold_skin_name_right, hold_animation, random_hold_animation, on_touch_before_hold, is_food, was_food,
                  is_full, has_ice, is_potion, is_biology_potion, potion_name, dont_hide_on_edit, default_pos_on_edit,
                  leave_on_edit, hide_on_edit, open_on_edit, turn_on_edit, pos_sound, silent_at,
                  toggle_shadow_time, drop_shadow_by_x, floor_layer, dont_swing, swing_amount, rotation_limit);
};
