// How a released item comes down: a short hop if it must go up or aside first, then a fall that bounces the more the
// higher it was. The times follow the way, so that small things feel light and high shelves feel high.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/display/display_object.hpp"
#include "engine/easing.hpp"

class room_item;

struct fall_rules {
    bool bounces = true;
    float side_pace = 1.5f;             // ms a point sideways …
    double longest_side = 500;          // … and at most
    std::optional<float> rim;           // it must first be as high as this
};

struct fall_plan {
    float apex = 0;                     // y where the hop ends and the fall begins
    double rise = 0, fall = 0, side = 0;  // ms; sideways it moves from the start
    bool sounds_once = false;
    engine::easing landing;
};

// `above`: it starts higher on the screen than it lands.
fall_plan plan_fall(engine::point from, engine::point to, bool above, const fall_rules& rules = {});

// Moves the item to its resting place; `at_apex` when the last fall begins, `landed` at its end.
void start_fall(room_item& item, engine::point to, const fall_plan& plan, std::function<void()> at_apex,
                std::function<void()> landed);

// The item's landing sounds, first full, then half as loud, on top of the way in which it moves; `sound` replaces its
// own.
engine::easing with_landing_sounds(room_item& item, engine::easing shape, const std::string& sound = {},
                                   bool once = false);

// Draws the items of a layer by depth: what rests lower stands nearer, of two at one height the one dropped last.
// The named item counts as resting at `y`.
void order_by_depth(engine::group& layer, std::string_view idx = {}, std::optional<float> y = {});
