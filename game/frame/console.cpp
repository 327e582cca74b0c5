/*
 * Keeps a group of text lines that grows downwards while the group itself moves up, so the newest
 * line stays at the bottom edge. The settings outlive `stop`; the group and its lines don't.
 * Printing needs a `start` before it.
 */
#include "game/frame/console.hpp"

#include <deque>

#include "engine/display/text.hpp"
#include "engine/stage.hpp"

namespace console {
namespace {

struct state {
    std::optional<float> height;
    float font_size = 8;
    engine::colour font_color{0, 1, 0};
    engine::ref<engine::group> group;              // present while started
    std::deque<engine::ref<engine::text>> lines;   // oldest first
} now;

float bottom_of(const engine::text& line) { return line.y + line.height(); }

}  // namespace

void start(const start_params& params) {
    if (params.height) now.height = params.height;
    now.font_size = params.font_size.value_or(now.font_size);
    now.font_color = params.font_color.value_or(now.font_color);
    // Drops the former group before a new one is made, or its lines would stay on the screen with
    // nothing to remove them.
    stop();
    now.group = engine::create<engine::group>();
    now.group->touchable = false;
}

void stop() {
    now.lines.clear();
    if (now.group) now.group->remove();
}

void print(std::string_view line, std::optional<engine::colour> colour) {
    if (!now.group) return;
    const auto screen = engine::screen::visible_area();
    auto& text = now.group->add<engine::text>(
        "> " + std::string(line),
        engine::text_style{.size = now.font_size, .tint = colour.value_or(now.font_color), .wrap = screen.width(),
                           .align = engine::text_align::left});
    text.anchor_x = text.anchor_y = 0;
    text.x = screen.x_min;
    // Places are relative to the group, so older lines needn't be moved when one is added.
    text.y = now.lines.empty() ? screen.y_min : bottom_of(*now.lines.back());
    now.lines.push_back(text);
    now.group->to_front();
    now.group->y = screen.y_max - bottom_of(text);

    const float top = screen.y_max - now.height.value_or(screen.height());
    // With a height of 100, `top` is 220: the eleventh line moves the group to 210, the oldest
    // would stand at 210, and it goes.
    while (!now.lines.empty() && now.group->y + now.lines.front()->y < top) {
        now.lines.front()->remove();
        now.lines.pop_front();
    }
}

}  // namespace console
