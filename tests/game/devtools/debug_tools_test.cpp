/*
 * Drives the debugging aids both as text commands, sent through a driver with "debug " in front
 * and answered in JSON, and as direct calls to utils. A 20 by 20 box at 100, 200 serves as the
 * object they name, drag, tune and time. Dragging and tuning depend on the debug flag in the
 * global tavrin_settings, which the fixture raises before a test and resets after it.
 */
#include "game/devtools/debug_tools.hpp"

#include <gtest/gtest.h>

#include "engine/display/picture.hpp"
#include "engine/stage.hpp"
#include "engine/timers.hpp"
#include "game/devtools/driver/driver.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/table_files.hpp"
#include "tests/game/windowless.hpp"

using engine::json;

namespace {

class debug_tools : public windowless {
protected:
    debug_tools() {
        start_engine();
        tavrin_settings.debug = true;
        box = engine::create<engine::rectangle>(20.0f, 20.0f);
        box->name = "box", box->x = 100, box->y = 200;
    }
    // The settings are global, so a debug flag left on would leak into the next test.
    ~debug_tools() override { tavrin_settings = {}; }

    json ask(const std::string& line) { return json::parse(commands.answer("debug " + line)); }

    driver commands;
    engine::ref<engine::rectangle> box;
};

TEST_F(debug_tools, are_reached_by_name) {
    for (const char* line : {"memUsage", "monitorMem", "monitorMem off", "displayMemUsage", "displayMemUsage off",
                             "list_timers", "grid", "grid 0 40", "safe_frame", "screenshotButton", "show_coords box",
                             "show_debug_scrollbar box alpha 0 1", "create_polygon", "simulateAds off"}) {
        EXPECT_FALSE(ask(line).contains("error")) << line;
        run(50);
    }
    for (const char* line : {"", "dance", "grid x", "show_coords nobody", "show_debug_scrollbar box colour 0 1"})
        EXPECT_TRUE(ask(line).contains("error")) << line;
    // A refused command is told in its reply alone and leaves errors empty.
    EXPECT_TRUE(errors.empty());
}

TEST_F(debug_tools, drag_and_tune_objects_in_debug_builds_only) {
    tavrin_settings.debug = false;
    EXPECT_FALSE(utils::show_coords(*box));
    EXPECT_FALSE(utils::show_debug_scrollbar(*box, "rotation", 0, 90));
    EXPECT_FALSE(box->touch);

    tavrin_settings.debug = true;
    EXPECT_TRUE(utils::show_coords(*box));
    // Grabbed 5 right of its centre and moved by 50 and 30, the box goes from 100, 200 to 150, 230
    // and doesn't jump to the pointer.
    drag({105, 200}, {155, 230});
    EXPECT_EQ(box->x, 150);
    EXPECT_EQ(box->y, 230);

    float heard = 0;
    const auto hear = [&](std::string_view, float value) { heard = value; };
    auto* slider = utils::show_debug_scrollbar(*box, "rotation", 0, 90,
                                               {.offset = 5, .callback = hear, .place = {{300, 100}}});
    ASSERT_TRUE(slider);
    drag({250, 128}, {300, 128});
    EXPECT_EQ(box->rotation, 50);
    EXPECT_EQ(heard, 50);
    EXPECT_EQ(slider->x, 300);  // only its knob moved
}

TEST_F(debug_tools, record_where_touches_end) {
    // The box takes its touch and the focus, yet the point must still be recorded; the second tap
    // misses the box.
    box->touch = [&](const engine::touch_event& e) { return engine::touch::set_focus(e.target), true; };
    utils::create_polygon({.filename = "outline"});
    tap({100, 200});
    tap({150, 250});
    EXPECT_EQ(utils::loadTable("outline.json"), json({100, 200, 150, 250}));
}

TEST_F(debug_tools, list_running_timers) {
    const auto count = [&] { return ask("list_timers")["text"].get<std::string>(); };
    auto timer = engine::start_timer(*box, 500, [] {}, 3);
    EXPECT_NE(count().find("timer count: 1\n1: interval 500, remaining 500, iterations 3\n"), std::string::npos);
    // A paused timer drops out of the list, though it still has iterations left.
    timer.pause();
    EXPECT_NE(count().find("timer count: 0\n"), std::string::npos);
}

}  // namespace
