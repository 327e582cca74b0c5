// Motion in steps, told by lists: the squash and stretch of buttons, items, cards and labels, wobbles and blinks.
// A running effect goes by its name: the next one of that name on the same object takes its place.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/display/display_object.hpp"

namespace ui_effects {

enum class action { start, stop };

struct effect_params {
    std::vector<double> times = {};                    // ms, one for each step
    std::vector<float> scales = {};                    // bounce: where each step goes, on both axes …
    std::vector<float> scales_x = {}, scales_y = {};   // … or on one
    std::vector<float> offsets_x = {}, offsets_y = {}; // bouncexy: from the place where the step begins
    std::vector<float> values = {};                    // bounce_alpha

    std::string name = "bounce";
    ui_effects::action action = ui_effects::action::start;
    bool loop = false;
    std::vector<std::string> easings = {};             // a name for each step

    std::optional<float> start_scale_x = {}, start_scale_y = {};  // absent: as it is
    float end_scale_x = 1, end_scale_y = 1;            // after a stop
    float flipped = 1;                                 // -1: the object is mirrored
    bool x_fixed = false, y_fixed = false;             // that axis keeps its scale
    bool fixed = false;                                // bouncexy: places instead of offsets

    std::vector<std::function<void()>> step_callbacks = {};  // after each step but the last
    std::function<void()> callback = {};               // in the step after its end, so it may start the next effect
};

void bounce(engine::display_object& object, const effect_params& params);
void bouncexy(engine::display_object& object, const effect_params& params);
void bounce_alpha(engine::display_object& object, const effect_params& params);

struct shake_params {
    float angle = 10;                                  // degrees
    double time_min = 500, time_max = 0;               // ms of a cycle, drawn anew for each; 0: always `time_min`
    int loops = 0;                                     // cycles; 0: without end
    float xReference_offset = 0, yReference_offset = 0;  // of the pivot, in points from the anchor
    float angle_decrease_factor = 0;                   // each swing is smaller by this part
    bool half_shake = false;                           // to one side only
    std::string name = "shake";
    ui_effects::action action = ui_effects::action::start;
    std::function<void()> callback = {}, turn_callback = {};
    std::vector<std::string> easings = {};             // out, across, back
};

void shake(engine::display_object& object, const shake_params& params);

}  // namespace ui_effects
