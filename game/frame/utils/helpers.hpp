// Small everyday functions: colours, chance, the safe part of the screen, masks.
#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>

#include "engine/clock.hpp"
#include "engine/display/display_object.hpp"
#include "engine/events.hpp"

inline float lerp(float a, float b, float t) { return a + (b - a) * t; }
inline float get_percentage_from_to(float from, float to, float value) { return (value - from) / (to - from); }

namespace utils {

engine::colour rgb2lua(float r = 255, float g = 255, float b = 255, float a = 255);  // 0 to 255
engine::colour rgb2lua(const engine::json& list);   // [r, g, b, a]; what is missing is 255
engine::colour hue_to_rgb(float hue);               // degrees

inline int get_direction(float x) { return x < 0 ? -1 : 1; }
int random_sign();
int different_random(int highest, int last = 0);            // 1 to highest, not the last one
int different_random(int lowest, int highest, int last);

template <class List>
List& shuffle_array(List& list) {
    std::ranges::shuffle(list, engine::random_source());
    return list;
}

// Points that notches and rounded corners take from the sides.
float get_left_safe_offset();
float get_right_safe_offset();
float get_safe_offset();          // the larger one
float get_safe_width();           // of the play area, less twice the offset
float get_safe_origin();          // its left edge

struct thumb_mask_options {
    float scale = 1;
    std::optional<float> scale_x = {}, scale_y = {};  // absent: `scale`
    float offset_x = 0, offset_y = 0, rotation = 0;
};

// `base`: the mask's picture without ".png"; empty: the object's mask is taken off.
void set_thumb_mask(engine::display_object& object, std::string_view base, const thumb_mask_options& options = {});

std::string get_scene_loading_time_string(double ms);  // "250-500", for analytics

}  // namespace utils
