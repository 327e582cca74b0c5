/*
 * Paints boxes, dots and names into one shared group, made on first use. The painters get it from
 * sheet(), which returns null while the setting is off, so callers needn't ask. Shapes pile up
 * there until clear() removes the group, which aim() does by itself. coordinates() stays apart: it
 * depends on another setting and gives the thing a label of its own, which follows it frame by
 * frame.
 */
#include "game/rooms/debug_draw.hpp"

#include <cmath>

#include "engine/display/picture.hpp"
#include "engine/display/shapes.hpp"
#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/rooms/room_item.hpp"

namespace debug_draw {

namespace {

engine::ref<engine::group> overlay;

// Null while nothing is to be drawn.
engine::group* sheet() {
    if (!tavrin_settings.debug_draw) return nullptr;
    if (!overlay) {
        overlay = engine::create<engine::group>();
        overlay->touchable = false;
    }
    return overlay.get();
}

void draw(const engine::box& area, engine::colour tint) {
    engine::group* on = sheet();
    if (!on) return;
    // A rectangle is placed by its middle: a box from 10 to 30 becomes one of width 20 at x 20.
    auto& shape = on->add<engine::rectangle>(area.width(), area.height());
    shape.x = area.centre().x, shape.y = area.centre().y;
    shape.tint = tint;
}

void draw(engine::point at, float radius, engine::colour fill) {
    engine::group* on = sheet();
    if (!on) return;
    auto& dot = on->add<engine::circle>(radius);
    dot.x = at.x, dot.y = at.y;
    dot.fill = fill;
}

void draw(const area& slanted, engine::colour fill) {
    // The corners carry the position themselves. They go round the outline in turn; in another
    // order the sides would cross.
    if (engine::group* on = sheet())
        on->add<engine::polygon>(std::vector<engine::point>{slanted.top_left, slanted.bottom_left, slanted.bottom_right,
                                                            slanted.top_right}).fill = fill;
}

}  // namespace

void clear() {
    if (overlay) overlay->remove();
}

void obstacle(const std::string& name, const engine::box& area) {
    draw(area, {1, 0, 0, 0.25f});
    if (engine::group* on = sheet()) {
        auto& label = on->add<engine::text>(name, engine::text_style{.size = 10});
        label.x = area.centre().x, label.y = area.centre().y - 10;
    }
}

void landing(const engine::box& footprint, engine::point released, engine::point place) {
    draw(footprint, {0, 0, 1, 0.25f});
    draw(released, 3, {1, 0, 0});
    draw(place, 5, {1, 1, 1});
}

void taker(const room_item& item) {
    const item_controls& controls = item.control_data;
    if (controls.snap_bounds) draw(item.measure(*controls.snap_bounds), {0, 0, 1, 0.25f});
    if (!controls.insert_bounds) return;
    // These bounds are in the container's own coordinates, unlike the measured snap bounds, so
    // each corner is converted by itself and a slanted side stays slanted. inside() throws if no
    // shape was written.
    const area& inside = controls.insert_bounds->inside();
    draw(area(item.to_content(inside.top_left), item.to_content(inside.bottom_left), item.to_content(inside.bottom_right),
              item.to_content(inside.top_right)), {0, 1, 0, 0.3f});
}

// Above the room, so that the label belongs to nobody's size.
void coordinates(engine::display_object& thing) {
    if (!tavrin_settings.debug) return;
    auto& label = engine::create<engine::text>("", engine::text_style{.size = 8, .tint = {1, 0, 0}});
    label.touchable = false;
    // This runs long after the call has returned: label means the text object, not a local, and
    // the reference to the thing turns false once that is gone.
    engine::events::each_frame(label, engine::events::moment::enter_frame, [&label, thing = engine::ref(thing)] {
        if (!thing) return label.remove();
        const engine::point at = thing->to_content({});
        label.x = at.x, label.y = at.y;
        label.set(thing->name + " " + std::to_string(std::lround(thing->x)) + ", " + std::to_string(std::lround(thing->y)));
    });
}

void drop_area(const engine::box& area, engine::point hero) {
    draw(area, {1, 1, 0, 0.25f});
    draw(hero, 5, {1, 1, 0});
}

void aim(engine::point at) {
    clear();
    draw(at, 2, {1, 1, 1, 0.5f});
}

}  // namespace debug_draw
