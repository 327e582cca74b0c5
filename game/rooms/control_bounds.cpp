/*
 * Reads areas from JSON and tells where their edges are. An area has four corners and an enclosing
 * box, so its sides may slant. control_bounds keeps what a record said, in up to three forms, and
 * measure turns it into content coordinates for one object when asked. item_controls::set sorts
 * the records of an item by key into the matching fields.
 */
#include "game/rooms/control_bounds.hpp"

#include <algorithm>
#include <ranges>

using engine::box;
using engine::json;
using engine::point;

// The x at height y on the line through two points, also beyond its ends: from (0, 0) to (10, 20),
// y = 5 gives 2.5. Upright and level lines give x1, which avoids dividing by zero.
float edge_x_at(float y, float x1, float y1, float x2, float y2) {
    return x1 == x2 || y1 == y2 ? x1 : x1 + (y - y1) / (y2 - y1) * (x2 - x1);
}

area::area(point tl, point bl, point br, point tr)
    : box{std::min(tl.x, bl.x), std::min(tl.y, tr.y), std::max(br.x, tr.x), std::max(bl.y, br.y)},
      top_left(tl), bottom_left(bl), bottom_right(br), top_right(tr) {}

float area::left_at(float y) const { return edge_x_at(y, top_left.x, top_left.y, bottom_left.x, bottom_left.y); }
float area::right_at(float y) const { return edge_x_at(y, top_right.x, top_right.y, bottom_right.x, bottom_right.y); }
// The same function with x and y exchanged: it now gives a height for a column.
float area::top_at(float x) const { return edge_x_at(x, top_left.y, top_left.x, top_right.y, top_right.x); }
float area::bottom_at(float x) const {
    return edge_x_at(x, bottom_left.y, bottom_left.x, bottom_right.y, bottom_right.x);
}

bool area::contains(point p) const {
    // With level top and bottom the box's heights are enough, and only the sides can slant.
    if (top_left.y == top_right.y && bottom_left.y == bottom_right.y)
        return p.y >= box.y_min && p.y <= box.y_max && p.x >= left_at(p.y) && p.x <= right_at(p.y);
    return p.x >= left_at(p.y) && p.x <= right_at(p.y) && p.y >= top_at(p.x) && p.y <= bottom_at(p.x);
}

area area::moved(point by) const {
    auto at = [&](point p) { return point{p.x + by.x, p.y + by.y}; };
    area result(at(top_left), at(bottom_left), at(bottom_right), at(top_right));
    // Shifted from the old box, not left as the constructor derives it from the corners, so a box
    // that differs from its corners stays as it is.
    result.box = {box.x_min + by.x, box.y_min + by.y, box.x_max + by.x, box.y_max + by.y};
    return result;
}

namespace {

std::optional<area> area_from(const json& record) {
    auto number = [&](const char* key) { return record.value(key, 0.0f); };
    // x1 alone marks the form with four corners, listed as top left, bottom left, bottom right,
    // top right. Missing numbers count as 0.
    if (record.contains("x1"))
        return area({number("x1"), number("y1")}, {number("x2"), number("y2")}, {number("x3"), number("y3")},
                    {number("x4"), number("y4")});
    // One of the four keys is enough to make a box; with none of them there is no area.
    for (auto key : {"xMin", "xMax", "yMin", "yMax"})
        if (record.contains(key)) return area(box{number("xMin"), number("yMin"), number("xMax"), number("yMax")});
    return {};
}

// The drawn bounds with each side moved by its delta; top and bottom never change places.
area grown(const box& b, const area& by) {
    point tl{b.x_min + by.top_left.x, b.y_min + by.top_left.y},
        bl{b.x_min + by.bottom_left.x, b.y_max + by.bottom_left.y};
    point br{b.x_max + by.bottom_right.x, b.y_max + by.bottom_right.y};
    point tr{b.x_max + by.top_right.x, b.y_min + by.top_right.y};
    tl.y = std::min(tl.y, bl.y), tr.y = std::min(tr.y, br.y);
    return {tl, bl, br, tr};
}

// The polygon's width, and its height in column x; outside of it the whole height.
box column_of(const std::vector<point>& polygon, float x) {
    // The first corner is read without a check, so the polygon must not be empty; measure sees to
    // that.
    box all{polygon[0].x, polygon[0].y, polygon[0].x, polygon[0].y};
    for (point p : polygon) all.include(p);
    std::vector<float> crossings;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        point a = polygon[i], b = polygon[(i + 1) % polygon.size()];
        // Counting x itself to one side only keeps a corner shared by two edges from being missed,
        // and skips upright edges. For the triangle (0, 0), (10, 0), (5, 10), column 5 crosses at
        // 0 and 10.
        if ((a.x <= x) != (b.x <= x)) crossings.push_back(edge_x_at(x, a.y, a.x, b.y, b.x));
    }
    if (!crossings.empty())
        std::tie(all.y_min, all.y_max) = std::pair(std::ranges::min(crossings), std::ranges::max(crossings));
    return all;
}

}  // namespace

control_bounds control_bounds::from_json(const json& record) {
    control_bounds result;
    result.shape = area_from(record);
    if (record.contains("offset")) result.offset = area_from(record["offset"]);
    for (const json& corner : record.value("polygon", json::array()))
        result.polygon.push_back({corner.value("x", 0.0f), corner.value("y", 0.0f)});
    result.item = record.value("item", "");
    return result;
}

// An offset goes before a polygon, and a polygon before the shape; with none of them the drawn
// bounds serve. Polygon and shape are relative to the object's origin and have to be moved, drawn
// bounds don't. The column is in the polygon's own coordinates, and without one the polygon is
// passed over.
area control_bounds::measure(const engine::display_object& measured, std::optional<float> column) const {
    if (offset) return grown(measured.content_bounds(), *offset);
    const point origin = measured.to_content({});
    if (!polygon.empty() && column) return area(column_of(polygon, *column)).moved(origin);
    return shape ? shape->moved(origin) : area(measured.content_bounds());
}

insert_bounds insert_bounds::from_json(const json& record) {
    insert_bounds result;
    static_cast<control_bounds&>(result) = control_bounds::from_json(record);
    // Insert bounds get a shape even if the record has none.
    if (!result.shape) result.shape.emplace();
    auto read = [&](const char* key, std::optional<float>& into) {
        if (record.contains(key)) into = record[key].get<float>();
    };
    read("drop_y", result.drop_y);
    read("drop_y_offset", result.drop_y_offset);
    read("visible_y", result.visible_y);
    read("height", result.height);
    read("x", result.x);
    // Goes into the same field as "x" and is read after it, so it wins if a record has both.
    read("drop_x", result.x);
    read("y", result.y);
    read("r", result.r);
    result.char_x = record.value("char_x", 0.0f);
    result.char_y = record.value("char_y", 0.0f);
    return result;
}

void item_controls::set(const std::string& key, const json& value) {
    // A key that matches none of these is passed over in silence.
    if (key == "insert_bounds") insert_bounds = insert_bounds::from_json(value);
    else if (key == "snap_bounds") snap_bounds = control_bounds::from_json(value);
    else if (key == "object_bounds") object_bounds = control_bounds::from_json(value);
    else if (key == "char_drop_area") char_drop_area = control_bounds::from_json(value);
    else if (key == "insertable_items") insertable_items = value.get<std::vector<std::string>>();
    else if (key == "not_insertable_items") not_insertable_items = value.get<std::vector<std::string>>();
    else if (key == "obstacle_bounds") {
        obstacle_bounds = control_bounds::from_json(value);
        if (value.contains("items")) obstacle_bounds_items = control_bounds::from_json(value["items"]);
        if (value.contains("char")) obstacle_bounds_char = control_bounds::from_json(value["char"]);
        for (auto* special : {&obstacle_bounds_items, &obstacle_bounds_char})  // measured on the same part
            if (*special && !obstacle_bounds->item.empty()) (*special)->item = obstacle_bounds->item;
    }
}
