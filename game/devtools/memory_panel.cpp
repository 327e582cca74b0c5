#include "game/devtools/memory_panel.hpp"

#include <algorithm>
#include <cstdio>

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "engine/events.hpp"
#include "engine/loop.hpp"
#include "engine/stage.hpp"
#include "game/devtools/frame_rate_meter.hpp"
#include "game/devtools/plain_colours.hpp"

namespace {

std::string eight_decimals(double value) {
    char text[64];
    std::snprintf(text, sizeof text, "%.8f", value);
    return text;
}

}  // namespace

memory_panel::memory_panel() {
    const engine::box screen = engine::screen::visible_area();
    x = screen.x_min, y = screen.y_min;
    auto& back = add<engine::rectangle>(screen.width(), 14.0f);
    back.anchor_x = back.anchor_y = 0;
    back.tint = {0, 0, 0, 0.5f};

    const auto put = [](engine::text& text, float at, float anchor) -> engine::text& {
        text.x = at, text.y = 2;
        text.anchor_x = anchor, text.anchor_y = 0;
        return text;
    };
    const engine::text_style style{.size = 8, .tint = plain::green};
    put(add<engine::text>("MEM:", style), 3, 0);
    put(add<engine::text>("high:", style), 100, 0);
    auto &now = put(add<engine::text>("", style), 90, 1), &high = put(add<engine::text>("", style), 190, 1);
    put(add<frame_rate_meter>(plain::yellow), 230, 0);
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [&now, &high] {
        const figures measured = measure();
        now.set(measured.now), high.set(measured.high);
    });
}

memory_panel::figures memory_panel::measure() {
    static double highest = 0;
    const double now = engine::loop::measure().memory_mb;
    highest = std::max(highest, now);
    return {eight_decimals(now), eight_decimals(highest)};
}
