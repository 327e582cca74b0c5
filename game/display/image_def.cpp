/*
 * Turns a record into a display object. The `from_json` functions fill the record from data,
 * `make` picks the kind of object by the first field that is set, and `add_image` then applies
 * place, scale, colour, blend and filter. Several optional fields, when left out, keep what the
 * new object came with. Pictures and shapes take anchor and colour in different ways, so that last
 * step branches by type.
 */
#include "game/display/image_def.hpp"

#include <initializer_list>
#include <map>

#include "engine/display/shapes.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"

using engine::json;

namespace {

engine::colour read_colour(const json& parts, float full) {
    // Missing parts count as 1: [255, 0, 0] with a `full` of 255 becomes 1, 0, 0, 1, an opaque
    // red.
    auto part = [&](std::size_t i) { return i < parts.size() ? parts[i].get<float>() / full : 1; };
    return {part(0), part(1), part(2), part(3)};
}

engine::blend_mode blend_of(std::string_view name) {
    static const std::map<std::string_view, engine::blend_mode> modes = {
        {"normal", engine::blend_mode::normal},     {"add", engine::blend_mode::add},
        {"multiply", engine::blend_mode::multiply}, {"screen", engine::blend_mode::screen},
    };
    auto found = modes.find(name);
    if (found == modes.end()) engine::report_error("no blend mode " + std::string(name));
    return found == modes.end() ? engine::blend_mode::normal : found->second;
}

std::vector<engine::point> points(const json& flat) {
    std::vector<engine::point> list;
    // An odd last number is dropped, so five numbers give two points. Written as `i < size - 1`,
    // the test would wrap around on an empty list.
    for (std::size_t i = 0; i + 1 < flat.size(); i += 2) list.push_back({flat[i], flat[i + 1]});
    return list;
}

engine::display_object* add_shape(const image_def& def, engine::group& parent) {
    using maker = engine::display_object& (*)(engine::group&, const json&);
    static const std::map<std::string_view, maker> shapes = {
        {"circle", [](auto& to, auto& p) -> engine::display_object& { return to.template add<engine::circle>(p[0]); }},
        {"rectangle",
         [](auto& to, auto& p) -> engine::display_object& { return to.template add<engine::rectangle>(p[0], p[1]); }},
        {"rounded_rectangle",
         [](auto& to, auto& p) -> engine::display_object& {
             return to.template add<engine::rounded_rectangle>(p[0], p[1], p[2]);
         }},
        {"polygon",
         [](auto& to, auto& p) -> engine::display_object& { return to.template add<engine::polygon>(points(p)); }},
        {"line",
         [](auto& to, auto& p) -> engine::display_object& { return to.template add<engine::polyline>(points(p)); }},
    };
    auto found = shapes.find(def.shape);
    // Null for an unknown shape or for parameters that are no array; `make` then goes on to path
    // and image. The array must hold as many numbers as the shape reads, such as three for a
    // rounded rectangle.
    return found == shapes.end() || !def.shape_params.is_array() ? nullptr : &found->second(parent, def.shape_params);
}

// Earlier keys win. The answer refers into `record` or to `otherwise` and is no copy, so both must
// outlive its use.
const json& first_of(const json& record, std::initializer_list<const char*> keys, const json& otherwise) {
    for (auto* key : keys)
        if (auto found = record.find(key); found != record.end()) return *found;
    return otherwise;
}

engine::sprite& add_sprite(const image_def& def, engine::group& parent,
                           std::shared_ptr<const engine::image_sheet> sheet) {
    const json& data = def.sprite_data.is_string() ? engine::files::data(def.sprite_data.get_ref<const std::string&>())
                                                   : def.sprite_data;
    // Data with neither key is taken as the sheet itself.
    if (!sheet) sheet = engine::image_sheet::from_json(def.image, first_of(data, {"sheet", "options"}, data));
    auto sequences = engine::sprite_sequence::from_json(first_of(data, {"sequenceData", "sequences"}, json::array()));
    if (sequences.empty()) {
        // Without sequences one is made of all frames, counted from 1: a sheet of three gives 1,
        // 2, 3. This reads the sheet, so it must come before the sheet is moved into the sprite.
        engine::sprite_sequence all;
        all.name = "empty";
        for (std::size_t i = 1; i <= sheet->frames.size(); ++i) all.frames.push_back(int(i));
        sequences.push_back(std::move(all));
    }
    auto& sprite = parent.add<engine::sprite>(std::move(sheet), std::move(sequences));
    if (!def.sequence.empty()) sprite.set_sequence(def.sequence);
    if (def.frame > 0) sprite.set_frame(def.frame);
    if (!def.no_autoplay) sprite.play();
    return sprite;
}

engine::picture& add_pattern(const image_def& def, engine::group& parent) {
    auto& made = parent.add<engine::rectangle>(def.width, def.height);
    made.set_picture(def.fill->image);
    // A `grid_x` of 4 makes each repeat a quarter of the width; neither grid value may be 0.
    made.tiled = engine::tiling{1 / def.fill->grid_x, 1 / def.fill->grid_y, def.fill->offset_x, def.fill->offset_y};
    return made;
}

engine::display_object& make(const image_def& def, engine::group& parent,
                             std::shared_ptr<const engine::image_sheet> sheet) {
    if (!def.sprite_data.is_null()) return add_sprite(def, parent, std::move(sheet));
    if (def.fill) return add_pattern(def, parent);
    if (auto* shape = add_shape(def, parent)) return *shape;
    // A path without an image: the rectangle starts without a size, and `add_image` gives it its
    // corners afterwards.
    if (def.path && def.image.empty()) return parent.add<engine::rectangle>(0.f, 0.f);
    return parent.add<engine::image>(def.image, def.width, def.height);
}

// They are called x, y, z and w, or r, g, b and a.
int component(std::string_view name) { return int(std::string_view("xyzwrgba").find(name) % 4); }

engine::effect filter_of(const image_def& def) {
    engine::effect made(def.filter);
    for (const auto& [name, value] : def.filter_params.items()) {
        if (value.is_number()) made.set(name, value.get<float>());
        if (value.is_array()) made.set(name, value.get<std::vector<float>>());
        if (!value.is_object()) continue;
        // Only the components that are named are set: {"y": 2} sets component 1 alone.
        for (const auto& [part, number] : value.items()) made.set(name, number.get<float>(), component(part));
    }
    return made;
}

}  // namespace

void from_json(const json& record, named_place& place) {
    // A bare string gives only the name and leaves x and y as they are.
    if (record.is_string()) place.idx = record;
    else record::read(place, record);
}

void from_json(const json& record, image_def& def) {
    record::read(def, record);
    // `read` doesn't cover the tint, which comes in two scales; `tint` wins when both are there.
    if (record.contains("tint")) def.tint = read_colour(record["tint"], 255);
    else if (record.contains("lua_tint")) def.tint = read_colour(record["lua_tint"], 1);
    if (auto path = record.find("path"); path != record.end()) {
        // A coordinate that is left out counts as 0.
        auto at = [&](const char* corner) { return path->value(corner, 0.f); };
        def.path = {at("x1"), at("y1"), at("x2"), at("y2"), at("x3"), at("y3"), at("x4"), at("y4")};
    }
}

engine::display_object& add_image(const image_def& def, engine::group& parent,
                                  std::shared_ptr<const engine::image_sheet> sheet) {
    auto& made = make(def, parent, std::move(sheet));
    made.x = def.x, made.y = def.y;
    made.rotation = def.rotation, made.alpha = def.alpha;
    made.visible = def.visible.value_or(made.visible);
    // A scale for one axis replaces the common one and doesn't multiply it: `scale` 2 with
    // `scale_x` 1 gives 1 across and 2 down.
    made.x_scale = def.scale_x.value_or(def.scale), made.y_scale = def.scale_y.value_or(def.scale);

    if (auto* picture = dynamic_cast<engine::picture*>(&made)) {
        picture->anchor_x = def.anchor_x, picture->anchor_y = def.anchor_y;
        picture->tint = def.tint.value_or(picture->tint);
        if (!def.blend.empty()) picture->blend = blend_of(def.blend);
        if (def.path) picture->corners = *def.path;
        if (!def.filter.empty()) picture->effect = filter_of(def);
    } else if (auto* shape = dynamic_cast<engine::shape*>(&made)) {
        shape->set_anchor(def.anchor_x, def.anchor_y);
        shape->fill = def.tint.value_or(shape->fill);
        if (!def.blend.empty()) shape->blend = blend_of(def.blend);
        if (!def.filter.empty()) shape->effect = filter_of(def);
    }
    if (def.params.is_object()) {
        // Each property that is left out keeps the object's present value.
        made.name = def.params.value("name", made.name);
        made.touchable = def.params.value("touchable", made.touchable);
        made.hit_testable = def.params.value("hit_testable", made.hit_testable);
    }
    return made;
}
