/*
 * Builds a half-transparent strip with one row for memory and one for textures, each with a
 * current and a highest value, and adds the frame rate meter. On every entered frame a listener
 * calls measure() and sets the four value texts. The highest values live in measure() itself, so
 * they outlast a panel.
 */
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
    auto& back = add<engine::rectangle>(screen.width(), 26.0f);
    back.anchor_x = back.anchor_y = 0;
    back.tint = {0, 0, 0, 0.5f};

    const auto put = [](engine::text& text, float at, float down, float anchor) -> engine::text& {
        text.x = at, text.y = down;
        text.anchor_x = anchor, text.anchor_y = 0;
        return text;
    };
    const engine::text_style style{.size = 8, .tint = plain::green};
    const auto row = [&](const char* name, float down) {
        // Names are anchored at their left edge and values at their right, so a number that gets
        // longer spreads to the left: the current value ends at 90, ten units before "high:"
        // begins.
        put(add<engine::text>(name, style), 3, down, 0), put(add<engine::text>("high:", style), 100, down, 0);
        return std::pair<engine::text&, engine::text&>(put(add<engine::text>("", style), 90, down, 1),
                                                       put(add<engine::text>("", style), 190, down, 1));
    };
    const auto memory = row("MEM:", 2), textures = row("TEX:", 12);
    put(add<frame_rate_meter>(plain::yellow), 230, 2, 0);
    // The pairs hold references, and copying them into the listener copies just those, so it
    // writes to the texts in the panel.
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [memory, textures] {
        const figures measured = measure();
        memory.first.set(measured.now), memory.second.set(measured.high);
        textures.first.set(measured.textures), textures.second.set(measured.textures_high);
    });
}

memory_panel::figures memory_panel::measure() {
    // Shared by all callers and raised only during a call, so a peak between two calls isn't seen.
    static double highest = 0, highest_textures = 0;
    const auto now = engine::loop::measure();
    highest = std::max(highest, now.memory_mb), highest_textures = std::max(highest_textures, now.textures_mb);
    return {eight_decimals(now.memory_mb), eight_decimals(highest), eight_decimals(now.textures_mb),
            eight_decimals(highest_textures)};
}
