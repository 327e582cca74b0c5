// The game's one loop: a step is 1/60 s of game time, whatever the display does.
// Input, ended sounds, answers of servers, due timers, transitions, the moments of engine/events.hpp; then one drawing.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>

#include "engine/stage.hpp"

namespace engine {

struct launch_options {
    std::filesystem::path resources, documents, temporary, caches;
    bool window = true;                      // false: nothing is shown, and all clocks wait for `step`
    int width = 1136, height = 640;          // pixels
    bool own_size = false;                   // a window has that size, too; else it finds its own
    insets safe_area;                        // points
    bool full_screen = false;
    std::string title;                       // of the window
    std::optional<std::int64_t> calendar;    // fixed start of the calendar clock
    std::optional<std::uint32_t> seed;
    std::string locale;                      // empty: the system's
    bool simulator = false;
};

namespace loop {
void start(launch_options options);
void run();                      // with a window, until the game is closed
void step();                     // one step without drawing
void draw();                     // one drawing
void draw_before(std::function<void()> heavy_work);  // shows the present picture first
void suspend();
void resume(double seconds_later = 0);
void stop();                     // "applicationExit", then the tree is taken down
void give_back_memory();         // what was freed goes to the system, also from between the rest; takes some ms
bool save_screenshot(const std::string& png, float scale = 1);

struct figures {
    std::uint64_t steps = 0;
    int objects = 0, draw_calls = 0;         // of the last drawing
    double step_ms_median = 0, step_ms_99 = 0;  // processor time of game logic and draw submission
    double memory_mb = 0;                    // all that the system counts
    double textures_mb = 0, sounds_mb = 0;   // of that, where textures lie in the computer's own memory
};
figures measure();
}  // namespace loop

}  // namespace engine
