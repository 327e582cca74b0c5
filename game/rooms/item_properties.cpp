#include "game/rooms/item_properties.hpp"

#include "engine/clock.hpp"
#include "game/frame/record.hpp"

std::string sound_names::any() const {
    return names.empty() ? std::string() : names[engine::random_int(0, int(names.size()) - 1)];
}

static void from_json(const engine::json& value, sound_names& sounds) {
    if (value.is_string()) sounds.names = {value.get<std::string>()};
    else value.get_to(sounds.names);
}

static void from_json(const engine::json& value, char_facing& facing) {
    facing = value == "auto" ? char_facing::as_it_looks : value.get<int>() < 0 ? char_facing::right : char_facing::left;
}

template <class Visit>
void item_properties::each_field(Visit visit) {
    visit("kind", stack_kind);
    RECORD_FIELDS(
        visit, is_moveable, is_snapable, is_container, is_char_container, is_char_door, is_bin, drop_check, is_obstacle,
        is_floor, drop_on_floor, is_surface, multi_stack_insert, count_idx, pick_sound,
        dont_allow_room_scroll, dont_allow_room_scroll_after_ms, touch_must_end, offset_x, offset_y, dont_save_me,
        floor_rotate, always_rotate, rotate_on_right, fixed_rotation, dont_bounce_on_drop, drop_sound, drop_sound_once,
        calc_drop_point_y_offset, left_wall_offset, right_wall_offset, not_insertable, visible_y_offset, item_offset_x,
        item_offset_y, insert_width, is_opened, opened_doors, enable_closed_insert, cant_insert_from_hand, clamp_by_y,
        skip_size_check, no_left_offset, no_right_offset, center_too_big_objects, area_obstacles,
        objects_dont_go_behind, characters_dont_go_behind, check_others, check_before, check_before_if_insertable,
        dont_check_before_parent, force_drop_left, force_drop_right, hide_shadows, insert_sound, animation_mode,
        char_direction, dont_sit, dont_calc_obstacle_bounds, cant_hold_items, cant_eat, cant_hit, at_table, table_side,
        other_chair, hold_skin_name, hold_skin_name_left, hold_skin_name_right, hold_animation, random_hold_animation,
        on_touch_before_hold, is_food, was_food, is_full, has_ice, is_potion, is_biology_potion, potion_name,
        dont_hide_on_edit, default_pos_on_edit, leave_on_edit, hide_on_edit, open_on_edit, turn_on_edit, pos_sound,
        toggle_shadow_time, drop_shadow_by_x, floor_layer, dont_swing, swing_amount, rotation_limit);
}

void item_properties::read(const engine::json& table) { record::read(*this, table); }
