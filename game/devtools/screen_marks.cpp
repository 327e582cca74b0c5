/*
 * Lays marks for developers over the running game: outlines of screen areas, a frame rate, a
 * particle count and a bar. Each of the switches hands toggle() a closure that fills a new group.
 * toggle() keeps a ref to that group, so the next call of the same switch removes it; the marks
 * don't depend on each other.
 */
#include "game/devtools/screen_marks.hpp"

#include "engine/stage.hpp"
#include "game/devtools/frame_rate_meter.hpp"
#include "game/devtools/plain_colours.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/particles/lib_pyrrix.hpp"

namespace {

// Each caller has its own, since every closure has its own type.
void toggle(auto draw) {
    static engine::ref<engine::group> shown;
    // This relies on the ref being empty once its group is removed. The third call then builds the
    // mark anew, from the screen's measures at that time.
    if (shown) return shown->remove();
    shown = engine::create<engine::group>();
    draw(*shown);
}

void put_at_bottom(engine::text& text, float x) {
    text.x = x, text.y = engine::screen::play_area().y_max - 8;
}

}  // namespace

engine::shape& screen_marks::outline(engine::group& in, const engine::box& area, engine::colour tint, float width) {
    auto& made = in.add<engine::polygon>(std::vector<engine::point>{
        {area.x_min, area.y_min}, {area.x_max, area.y_min}, {area.x_max, area.y_max}, {area.x_min, area.y_max}});
    // Only the border is wanted; a visible fill would cover the game.
    made.fill.a = 0;
    made.stroke = tint, made.stroke_width = width;
    return made;
}

void screen_marks::frame_rate() {
    toggle([](engine::group& in) {
        auto& meter = in.add<frame_rate_meter>(plain::red);
        meter.anchor_x = 0;
        put_at_bottom(meter, engine::screen::play_area().x_min + 10);
    });
}

void screen_marks::particle_count() {
    toggle([](engine::group& in) {
        auto& count = in.add<engine::text>(" ", engine::text_style{.size = 8, .tint = plain::red});
        put_at_bottom(count, 0.3f * engine::content_width);
        // The closure holds the text by reference, so the listener is registered on the text
        // itself and must not outlive it.
        engine::events::each_frame(count, engine::events::moment::enter_frame, [&count] {
            count.set("PARTICLES: " + std::to_string(lib_pyrrix::CountParticles()));
        });
    });
}

void screen_marks::safe_zone() {
    toggle([](engine::group& in) {
        const engine::insets taken = engine::screen::safe_area();
        engine::box safe = engine::screen::play_area();
        safe.x_min += taken.left, safe.x_max -= taken.right, safe.y_min += taken.top, safe.y_max -= taken.bottom;
        outline(in, safe, plain::red, 2);
        // Only the sides change here: top and bottom are still those of the red box. The yellow
        // line is thinner, so that both can be seen where they meet.
        safe.x_min = utils::get_safe_origin(), safe.x_max = safe.x_min + utils::get_safe_width();
        outline(in, safe, plain::yellow, 1);
    });
}

void screen_marks::soft_button() {
    toggle([](engine::group& in) {
        auto& bar = in.add<engine::rounded_rectangle>(180.f, 5.f, 2.f);
        bar.x = engine::content_width / 2, bar.y = engine::screen::play_area().y_max - 10;
        bar.fill = {0, 0, 0, 0.5f};
        bar.stroke = plain::black, bar.stroke_width = 2;
    });
}

void screen_marks::safe_area() {
    toggle([](engine::group& in) { outline(in, {0, 0, engine::content_width, engine::content_height}, plain::green, 2); });
}
