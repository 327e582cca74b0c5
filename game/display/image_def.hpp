// What a picture is made from: rooms, popups and screens describe each of their parts by such a record, mostly in data.
// `add_image` turns it into a display object; `game_object::load_def` builds layers, groups and pictures from a list.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/display/picture.hpp"
#include "engine/display/sprite.hpp"
#include "engine/events.hpp"
#include "game/frame/record.hpp"

// A layer or group by name; the place counts only when it is made for this entry.
struct named_place {
    std::string idx;
    float x = 0, y = 0;

    RECORD_FIELDS(idx, x, y);
};

struct pattern_fill {
    std::string image;
    float grid_x = 1, grid_y = 1;      // how often the picture repeats across and down
    float offset_x = 0, offset_y = 0;  // in parts of one repeat

    RECORD_FIELDS(image, grid_x, grid_y, offset_x, offset_y);
};

struct image_def {
    // The first of these that is set says what is made.
    engine::json sprite_data = {};     // a sheet {frames …, sequences}, or its file: "images/…/name.json"
    std::optional<pattern_fill> fill = {};
    std::string shape = {};            // circle, rectangle, rounded_rectangle, polygon or line
    engine::json shape_params = {};    // radius; width and height; width, height and radius; x and y of each point
    std::optional<engine::corners> path = {};
    std::string image = {};            // "images/…/name.png"; of a sprite: its sheet

    float width = 0, height = 0;       // 0: as drawn
    std::string sequence = {};
    int frame = 0;                     // from 1
    bool no_autoplay = false;

    float anchor_x = 0.5f, anchor_y = 0.5f;
    float x = 0, y = 0, rotation = 0, alpha = 1;
    std::optional<bool> visible = {};
    float scale = 1;
    std::optional<float> scale_x = {}, scale_y = {};
    std::string blend = {};
    std::optional<engine::colour> tint = {};  // in data: [r, g, b, a] from 0 to 255, or `lua_tint` from 0 to 1
    std::string filter = {};
    engine::json filter_params = {};   // for each parameter a number, a list of up to four, or some of these: {"y": 2}
    engine::json params = {};          // further properties: name, touchable, hit_testable

    std::string idx = {};              // its name in the object's `items`
    named_place layer = {}, group = {};

    bool has_picture() const { return !image.empty() || !sprite_data.is_null() || fill || !shape.empty() || path; }

    RECORD_FIELDS(sprite_data, fill, shape, shape_params, image, width, height, sequence, frame, no_autoplay, anchor_x,
                  anchor_y, x, y, rotation, alpha, visible, scale, scale_x, scale_y, blend, filter, filter_params,
                  params, idx, layer, group);  // those that are read as they stand
};

void from_json(const engine::json& record, named_place& place);
void from_json(const engine::json& record, image_def& def);  // other fields of the record are the caller's

// Makes the picture on top of `parent`. A sprite takes `sheet` when it is given; sprites that share one share memory.
engine::display_object& add_image(const image_def& def, engine::group& parent,
                                  std::shared_ptr<const engine::image_sheet> sheet = {});
