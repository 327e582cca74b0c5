// Developers' displays over the running game: measures, memory, coordinates, sliders. The driver's "debug" shows them.
// Grid, frame, screenshot strip and polygon recorder stay for the rest of the run.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/display/display_object.hpp"

namespace utils {

std::string memUsage(std::string_view prefix = "");  // now and at most so far, in MB; logged and answered
void monitorMem(bool off = false);                   // logs it in every frame
void displayMemUsage(bool off = false);              // a panel with memory and frame rate
bool mem_running();                                  // it is shown
std::string list_timers();                           // logged and answered

void grid(float step_x = 20, float step_y = 20);     // points
void safe_frame();                                   // around the 480 x 320 points that every screen shows
void screenshotButton();                             // a touch at the top of the screen saves a picture

// Makes an object draggable and shows where it is, plus the offsets. False: not a debug build.
bool show_coords(engine::display_object& object, float x_offset = 0, float y_offset = 0);

struct scrollbar_options {
    float offset = 0;                                // added to the value
    std::function<void(std::string_view key, float value)> callback = {};
    std::optional<engine::point> place = {};         // absent: the next one in rows of `grid`
    int grid = 3;
};
// A slider for "x", "y", "rotation", "x_scale", "y_scale" or "alpha". Null: no such key, or not a debug build.
engine::group* show_debug_scrollbar(engine::display_object& object, std::string_view key, float min, float max,
                                    const scrollbar_options& options = {});

struct polygon_options {
    engine::ref<engine::group> group = {};           // whose coordinates count; null: the stage's
    engine::colour color = {1, 0, 0};
    bool terminal = false;                           // log the points
    std::string filename = {};                       // save them as [x1, y1, x2, y2, …]
};
// Draws from place to place where touches end; the game below gets none of them, so that it stays as it is.
void create_polygon(const polygon_options& options = {});

// A black strip where a banner would be. False: the settings `simulateAds` and `showAds` are off, or there is no room.
bool simulateAds(engine::touch_handler touch_listener = {});
void removeSimulateAds();

}  // namespace utils
