/*
 * Draws strokes as rows of round dots on a canvas. put_down() starts a stroke; `way_` then works
 * out where dots belong and calls back for them, and the group they gather in is painted in one
 * go. A finger's dots carry the groove's gradient, while the rake's dots erase what is there.
 */
#include "game/minigames/writing/sand.hpp"

#include "engine/files.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/helpers.hpp"

using engine::point;

namespace writing {

namespace {

constexpr float finger = 20, tines = 28;         // how thick they are

engine::image& add_dot(engine::group& on, point at, float size) {
    auto& dot = on.add<engine::image>(dirs_def::mg_painting + "circle_mask.png", size, size);
    dot.x = at.x, dot.y = at.y;
    return dot;
}

}  // namespace

sand::sand() {
    const auto& groove = engine::files::data("data/minigames/classroom/writing.json").at("stroke");
    depth_ = {utils::rgb2lua(groove.at("from")), utils::rgb2lua(groove.at("to"))};
    canvas_ = add_item<engine::canvas>("canvas", *this, 320.f, 180.f);
    canvas_->alpha = groove.at("alpha");
}

void sand::draw_line(point to, tool with) {
    auto& dots = add<engine::group>();
    if (with == tool::finger) way_.follow(to, finger, [&](point at, float direction) { groove(dots, at, direction); });
    else way_.follow(to, tines, [&](point at, float) { rake(dots, at); });
    canvas_->paint(dots);
}

void sand::lift(point from) {
    auto& dots = add<engine::group>();
    way_.lift(from, finger, [&](point at, float direction) { groove(dots, at, direction); });
    canvas_->paint(dots);
}

void sand::groove(engine::group& on, point at, float direction) const {
    auto& dot = add_dot(on, at, finger);
    dot.gradient_fill = depth_;                  // across the stroke
    // The gradient turns with the stroke, so that its two colours stay on the groove's sides.
    dot.rotation = direction;
}

// The row of its teeth stands upright.
void sand::rake(engine::group& on, point at) const {
    // The teeth are at -21, -7, 7 and 21 with dots of 42, so neighbours overlap.
    for (const float tooth : {-1.5f, -0.5f, 0.5f, 1.5f})
        add_dot(on, {at.x, at.y + tooth * tines / 2}, 1.5f * tines).blend = engine::blend_mode::erase;
}

void sand::smooth() { canvas_->clear(); }

bool sand::contains(point at) const { return canvas_->bounds().contains(at); }

// Tests the box around the way, widened by a finger's thickness. A fast stroke that crosses the
// sand counts even when both its ends lie outside.
bool sand::is_touched(point from, point to) const {
    engine::box way{from.x, from.y, from.x, from.y};
    way.include(to);
    return canvas_->bounds().touches({way.x_min - finger, way.y_min - finger, way.x_max + finger, way.y_max + finger});
}

}  // namespace writing
