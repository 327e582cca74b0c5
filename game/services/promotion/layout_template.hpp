// How a house ad is laid out: its elements, and the bands of the screen that they keep to. Layouts come from a server, so a
// field of another kind counts as absent, and no number reaches further than a screen can show.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/display/display_object.hpp"
#include "engine/events.hpp"
#include "game/frame/record.hpp"

struct layout_flag {                                  // everything but false and null is a yes
    bool on = false;
    operator bool() const { return on; }
};
void from_json(const engine::json& value, layout_flag& flag);

struct template_item {
    engine::json z = 1;
    std::string type = "image", asset, touch_id;
    std::string layer = "main", group, object, object_id;
    float layer_x = 0, layer_y = 0, group_x = 0, group_y = 0;
    std::optional<float> w, h;
    engine::json color, blur, effect, custom_params, animate;

    std::string position = "fixed", align_mode;
    float x = 0, y = 0, align_x = 0.5f, align_y = 0.5f, offset_x = 0, offset_y = 0;
    std::optional<float> anchor_x, anchor_y;
    int block = 0;
    layout_flag block_align, left, right, top, bottom, fix_coords;

    RECORD_FIELDS(z, type, asset, touch_id, layer, group, object, object_id, layer_x, layer_y, group_x, group_y, w, h,
                  color, blur, effect, custom_params, animate, position, align_mode, x, y, align_x, align_y, offset_x,
                  offset_y, anchor_x, anchor_y, block, block_align, left, right, top, bottom, fix_coords);
    double depth() const;                             // numbers may be written as texts
};

namespace layout_template {

struct entry {
    template_item item;
    engine::json source;                              // for what only one type reads
};
std::vector<entry> items(const engine::json& layout); // from the lowest up, a hundred at most

std::vector<engine::box> bands(const engine::json& layout, const engine::box& area);
void place(engine::display_object& element, const template_item& item, const engine::box& area,
           const std::vector<engine::box>& bands);

}  // namespace layout_template
