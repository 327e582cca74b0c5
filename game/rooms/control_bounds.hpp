// The areas of an item that catch, hold or block other items, as designers write them and as they lie on screen.
// Sides may slant: floors and shelves are drawn in perspective.
#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/display/display_object.hpp"
#include "engine/events.hpp"

// Four corners with their box: the left side runs from top_left to bottom_left, the right one from top_right to
// bottom_right.
struct area {
    engine::box box;
    engine::point top_left, bottom_left, bottom_right, top_right;

    area() = default;
    area(const engine::box& b)
        : box(b), top_left{b.x_min, b.y_min}, bottom_left{b.x_min, b.y_max}, bottom_right{b.x_max, b.y_max},
          top_right{b.x_max, b.y_min} {}
    area(engine::point top_left, engine::point bottom_left, engine::point bottom_right, engine::point top_right);

    float left_at(float y) const;
    float right_at(float y) const;
    float top_at(float x) const;
    float bottom_at(float x) const;
    bool contains(engine::point p) const;
    area moved(engine::point by) const;
};

// x of the line through both points at height y; x1 for a vertical or a level line.
float edge_x_at(float y, float x1, float y1, float x2, float y2);

// What an author may leave out. Who needs it all the same gets an error, and everybody else goes on.
template <class T>
struct if_written : std::optional<T> {
    using std::optional<T>::optional, std::optional<T>::operator=;
    const T& operator*() const {
        return *this ? std::optional<T>::operator*() : throw std::runtime_error("an area is missing in its controls");
    }
    T& operator*() { return const_cast<T&>(*std::as_const(*this)); }
    const T* operator->() const { return &**this; }
    T* operator->() { return &**this; }
};

// One record of the item tables: a box {xMin, xMax, yMin, yMax} or corners {x1 … y4} around the origin of what is
// measured, an `offset` from its drawn bounds, or a `polygon` with a height of its own in every column.
struct control_bounds {
    if_written<area> shape, offset;
    std::vector<engine::point> polygon;
    std::string item;                               // the part that is measured instead of the whole item
    engine::ref<engine::display_object> object;     // the same, set by code

    static control_bounds from_json(const engine::json& record);
    // In content coordinates.
    area measure(const engine::display_object& measured, std::optional<float> column = {}) const;
};

// Where a container lets things rest, in its own coordinates.
struct insert_bounds : control_bounds {
    std::optional<float> drop_y;         // the rim: a falling item passes behind the front here
    std::optional<float> drop_y_offset;  // without a rim: from where it falls, beside its place
    std::optional<float> visible_y;      // nothing rests lower than this and half its height
    std::optional<float> height;         // nothing higher fits
    std::optional<float> x, y, r;        // one fixed place, one fixed angle
    float char_x = 0, char_y = 0;        // where a hero sits

    static insert_bounds from_json(const engine::json& record);
    const area& inside() const { return *shape; }
};

struct item_controls {
    if_written<::insert_bounds> insert_bounds;
    if_written<control_bounds> snap_bounds, object_bounds, char_drop_area;
    if_written<control_bounds> obstacle_bounds, obstacle_bounds_items, obstacle_bounds_char;
    std::vector<std::string> insertable_items, not_insertable_items;  // as room_item::is_called knows them

    void set(const std::string& key, const engine::json& value);
};
