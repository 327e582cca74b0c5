/*
 * Draws developers' displays over the stage and logs what they measure. Small helpers make labels,
 * filled boxes and touch handlers, and the public functions put them together. Handlers made by
 * holding() and dragging() carry their own state, such as the grip or the points so far. The
 * memory monitor, the memory panel and the mock advertisement are kept in references here, so that
 * a second call replaces the first display instead of adding another.
 */
#include "game/devtools/debug_tools.hpp"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <iterator>
#include <utility>

#include "engine/display/shapes.hpp"
#include "engine/display/text.hpp"
#include "engine/files.hpp"
#include "engine/held_touch.hpp"
#include "engine/loop.hpp"
#include "engine/stage.hpp"
#include "engine/timer_list.hpp"
#include "game/devtools/memory_panel.hpp"
#include "game/devtools/plain_colours.hpp"
#include "game/devtools/screen_marks.hpp"
#include "game/display/game_object.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/frame/utils/table_files.hpp"

using engine::box;
using engine::display_object;
using engine::point;
using engine::touch_event;
using engine::touch_phase;

namespace {

// Half transparent, so that the game stays visible under grid lines and slider bars.
constexpr engine::colour white{1, 1, 1, 0.5f};

// Hands the message back, so that a caller can log and answer it in one expression.
std::string told(std::string message) {
    utils::log_line("DEBUG_TOOLS", message);
    return message;
}

// Six significant digits without trailing zeros: 12.5 stays "12.5", and 1234567 becomes
// "1.23457e+06". The longest result is far below the 32 characters of the buffer.
std::string short_form(double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.6g", value);
    return text;
}

// Objects of the game go by their id; others, and those whose id is empty, go by their display
// name.
std::string id_of(const display_object& object) {
    auto* known = dynamic_cast<const game_object*>(&object);
    return known && !known->id.empty() ? known->id : object.name;
}

// Anchors of 0 make `at` the left top corner of the text, whereas fill() places its rectangle by
// the centre.
engine::text& label(engine::group& in, std::string content, point at, float size = 8) {
    auto& made = in.add<engine::text>(std::move(content), engine::text_style{.size = size, .tint = plain::red});
    made.anchor_x = made.anchor_y = 0;
    made.x = at.x, made.y = at.y;
    return made;
}

engine::rectangle& fill(engine::group& in, const box& area, engine::colour tint) {
    auto& made = in.add<engine::rectangle>(area.width(), area.height());
    made.x = area.centre().x, made.y = area.centre().y;
    made.tint = tint;
    return made;
}

// y grows downwards, so the top edge is y_min and the strip reaches `height` below it.
box top_of_screen(float height) {
    box strip = engine::screen::visible_area();
    strip.y_max = strip.y_min + height;
    return strip;
}

// Takes the finger while it is down. `follow` hears of every phase.
engine::touch_handler holding(std::function<void(const touch_event&)> follow) {
    return [follow = std::move(follow)](const touch_event& e) {
        // A touch that isn't held is answered with false, and `follow` doesn't hear of it.
        if (!is_held(e)) return false;
        follow(e);
        return true;
    };
}

// The grip is the distance from finger to object when the touch began, in the parent's
// coordinates; without it the object would jump to the finger. With the object at 100 and the
// finger at 110 the grip is -10, so a finger at 150 puts the object at 140. `moved` is called
// after the object has its new place.
engine::touch_handler dragging(std::function<void(const touch_event&)> moved = [](auto&) {}) {
    return holding([moved = std::move(moved), grip = point{}](const touch_event& e) mutable {
        display_object& object = *e.target;
        const point at = object.parent()->to_local({e.x, e.y});
        if (e.phase == touch_phase::began) grip = {object.x - at.x, object.y - at.y};
        object.x = at.x + grip.x, object.y = at.y + grip.y;
        moved(e);
    });
}

void show_place(const std::string& id, const std::string& x, const std::string& y) {
    // One group serves all objects. Only its labels are replaced, so it stays where it was dragged
    // to.
    static engine::ref<engine::group> shown;
    if (!shown) {
        shown = engine::create<engine::group>();
        shown->name = "COORDS";
        shown->touch = dragging();
    }
    shown->remove_children();
    label(*shown, "id: " + id, {300, 50});
    label(*shown, "x: " + x, {300, 60});
    label(*shown, "y: " + y, {300, 70});
}

// Tested before each use and not reset after remove(): mem_running() counts on a reference being
// empty once its object is gone.
engine::ref<engine::group> monitor;
engine::ref<memory_panel> panel;
engine::ref<engine::rectangle> ad;

}  // namespace

std::string utils::memUsage(std::string_view prefix) {
    const auto [now, high, textures, textures_high] = memory_panel::measure();
    return told(std::string(prefix) + "| MEM: " + now + " - high: " + high + " | TEX: " + textures + " - high: " +
                textures_high + " |");
}

void utils::monitorMem(bool off) {
    // The old monitor goes first, whether a new one follows or not, so that memory isn't logged
    // twice a frame. The group shows nothing; it is there to own the frame listener, which ends
    // with it.
    if (monitor) monitor->remove();
    if (off) return;
    monitor = engine::create<engine::group>();
    engine::events::each_frame(*monitor, engine::events::moment::enter_frame, [] { memUsage(); });
}

void utils::displayMemUsage(bool off) {
    if (panel) panel->remove();
    if (!off) panel = engine::create<memory_panel>();
}

bool utils::mem_running() { return bool(panel); }

std::string utils::list_timers() {
    const std::string line = std::string(41, '-') + "\n";
    const auto running = engine::timers::running();
    std::string all = line + "-- TIMER LIST ---------------------------\n" + line +
                      "timer count: " + std::to_string(running.size()) + "\n";
    for (std::size_t i = 0; i < running.size(); ++i) {
        const auto& [interval, remaining, iterations] = running[i];
        all += std::to_string(i + 1) + ": interval " + short_form(interval) + ", remaining " + short_form(remaining) +
               ", iterations " + std::to_string(iterations) + "\n" + line;
    }
    return told(all + line);
}

// Each line is a rectangle one point wide, half a point to either side of its coordinate, with the
// coordinate as its label. Both directions share `each`, which picks the places and colours.
void utils::grid(float step_x, float step_y) {
    const box area = engine::screen::visible_area();
    auto& lines = engine::create<engine::group>();
    lines.name = "GRID";
    // From the first multiple of the step, so that the lines pass through the origin.
    const auto each = [](float step, float begin, float end, float content, auto draw) {
        // A step below 1 is raised to 1, which rules out a division by zero and a loop that
        // doesn't advance.
        step = std::max(step, 1.0f);
        // With a left edge of -44 and a step of 20, ceil(-2.2) is -2, so the first line lies at
        // -40. At most 100 lines are drawn in a direction. Red marks the origin, the middle and
        // the far edge of the content, here 0, 240 and 480, if a multiple of the step falls on
        // them.
        float at = std::ceil(begin / step) * step;
        for (int drawn = 0; drawn < 100 && at <= end; ++drawn, at += step)
            draw(at, at == 0 || at == content / 2 || at == content ? plain::red : white, std::to_string(std::lround(at)));
    };
    each(step_x, area.x_min, area.x_max, engine::content_width, [&](float x, engine::colour tint, std::string name) {
        fill(lines, {x - 0.5f, area.y_min, x + 0.5f, area.y_max}, tint);
        label(lines, std::move(name), {x + 1, area.y_min}, 6);
    });
    each(step_y, area.y_min, area.y_max, engine::content_height, [&](float y, engine::colour tint, std::string name) {
        fill(lines, {area.x_min, y - 0.5f, area.x_max, y + 0.5f}, tint);
        label(lines, std::move(name), {area.x_min + 1, y}, 6);
    });
}

void utils::safe_frame() {
    screen_marks::outline(engine::stage(), {0, 0, engine::content_width, engine::content_height}, {0, 0, 1}, 1).name =
        "SAFE_FRAME";
}

void utils::screenshotButton() {
    auto& strip = fill(engine::stage(), top_of_screen(50), white);
    // Hardly visible, but not quite 0: a fully transparent object needs hit_testable to get
    // touches, as in create_polygon.
    strip.alpha = 0.01f;
    strip.touch = [](const touch_event& e) {
        // Later phases are taken too, so that the game below doesn't get the rest of a touch, but
        // one touch makes one picture.
        if (e.phase != touch_phase::began) return true;
        // Counts within one run. The next run begins at 1 again and uses the same file names.
        static int shots = 0;
        const std::string name = "shots_android_" + std::to_string(++shots) + ".png";
        told("taking screenshot: " + name);
        if (!engine::loop::save_screenshot(engine::files::path(engine::files::folder::documents, name)))
            told("can't be written: " + name);
        return true;
    };
}

bool utils::show_coords(display_object& object, float x_offset, float y_offset) {
    if (!tavrin_settings.debug) return false;
    // Takes the place of the object's own touch handler, so the object no longer reacts as it does
    // in the game.
    object.touch = dragging([=](const touch_event& e) {
        const std::string x = short_form(e.target->x + x_offset), y = short_form(e.target->y + y_offset);
        show_place(id_of(*e.target), x, y);
        // Phases are ordered began, moved, ended, cancelled, so this logs once, when the finger is
        // gone, and not during the movement.
        if (e.phase > touch_phase::moved) told("coords: x = " + x + ", y = " + y);
    });
    return true;
}

engine::group* utils::show_debug_scrollbar(display_object& object, std::string_view key, float min, float max,
                                           const scrollbar_options& options) {
    // Maps a key to the member it changes, so that one slider handler serves all of them. A new
    // key needs just a row here, if its member is a float.
    static constexpr std::pair<std::string_view, float display_object::*> values[] = {
        {"x", &display_object::x},             {"y", &display_object::y},
        {"rotation", &display_object::rotation}, {"x_scale", &display_object::x_scale},
        {"y_scale", &display_object::y_scale}, {"alpha", &display_object::alpha}};
    const auto* found = std::ranges::find(values, key, [](auto& value) { return value.first; });
    if (!tavrin_settings.debug || found == std::end(values)) return nullptr;

    static int count = 0;
    // Counts sliders over the whole run, also those given a place of their own. With three columns
    // the fifth has n = 4, so column 1 and row 1: 170 right of the left edge and 100 below the
    // top.
    const int n = count++, columns = std::max(options.grid, 1);
    const box area = engine::screen::visible_area();
    const point place = options.place.value_or(
        point{float(n % columns) * 110 + area.x_min + 60, float(n / columns) * 50 + area.y_min + 50});
    auto& slider = engine::create<engine::group>();
    slider.x = place.x, slider.y = place.y;
    slider.touch = dragging();

    static constexpr float half = 50;  // of its width
    const float now = object.*found->second;
    label(slider, "id: " + std::string(key), {-half, 0});
    auto& value = label(slider, "value: " + short_form(now), {-half, 10});
    auto& bar = fill(slider, {-half, 24, half, 32}, white);
    auto& knob = slider.add<engine::circle>(6.0f);
    knob.fill = plain::red;
    // Maps the present value to -50…50 and keeps the knob on the bar if the value lies outside.
    // From 0 to 2, a value of 0.5 is a quarter of the way and gives -25. Equal limits would divide
    // by zero, so they put the knob at the left end.
    knob.x = min == max ? -half : std::clamp((now - min) / std::abs(max - min), 0.0f, 1.0f) * 2 * half - half;
    knob.y = bar.y;
    // Bar and knob share the handler, so a touch on either moves the knob. The references to
    // slider, value and knob hold because the handler belongs to parts of that slider. `key` comes
    // from the table, since the caller's text may be gone by the time of a touch.
    bar.touch = knob.touch = holding([&slider, &value, &knob, changed = engine::ref(object), field = found->second,
                                      key = found->first, min, max, options](const touch_event& e) {
        // The slider may outlast the object it changes; then it does nothing.
        if (!changed) return;
        knob.x = std::clamp(slider.to_local({e.x, e.y}).x, -half, half);
        // The way back from place to value: from 0 to 2, a knob at 0 is halfway and gives 1, to
        // which the offset is added.
        const float set = lerp(min, max, (knob.x + half) / (2 * half)) + options.offset;
        (*changed).*field = set;
        value.set("value: " + short_form(set));
        if (options.callback) options.callback(key, set);
    });
    return &slider;
}

void utils::create_polygon(const polygon_options& options) {
    auto& screen = fill(engine::stage(), engine::screen::visible_area(), white);
    // Invisible, yet it takes touches over the whole visible area because of hit_testable.
    screen.alpha = 0;
    screen.hit_testable = true;
    const auto in = options.group ? options.group : engine::ref(engine::stage());
    screen.touch = holding([options, in, points = std::vector<point>(),
                            line = engine::ref<engine::polyline>()](const touch_event& e) mutable {
        // A point is set where a finger is lifted; cancelled touches set none. `in` is empty once
        // the group is gone, and recording stops then.
        if (e.phase != touch_phase::ended || !in) return;
        points.push_back(in->to_local({e.x, e.y}));
        // A line needs two points, so it is made with the second one, from all points so far, and
        // later points are appended.
        if (line) {
            line->append(points.back());
        } else if (points.size() > 1) {
            line = in->add<engine::polyline>(points);
            line->stroke = options.color;
        }
        // The whole outline is written anew after each point, so there is no closing step: log and
        // file hold what was drawn up to the last touch.
        engine::json outline = engine::json::array();
        for (const point& p : points) outline.push_back(p.x), outline.push_back(p.y);
        if (options.terminal) told(outline.dump());
        if (!options.filename.empty()) saveTable(outline, options.filename + ".json");
    });
}

bool utils::simulateAds(engine::touch_handler touch_listener) {
    // Before the settings are looked at, so an old strip vanishes even if no new one may be shown.
    removeSimulateAds();
    if (!tavrin_settings.simulateAds || !tavrin_settings.showAds || tavrin_settings.ads_offset <= 0) return false;
    ad = fill(engine::stage(), top_of_screen(tavrin_settings.ads_offset), plain::black);
    ad->touch = std::move(touch_listener);
    return true;
}

void utils::removeSimulateAds() {
    if (ad) ad->remove();
}
