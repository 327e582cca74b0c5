// The window with its drawing surface, or a surface alone when nothing is to be shown.
// 480 x 320 points are scaled until one side fits; the rest of the window shows more of the game. F11 switches to the
// full screen and back. The next time the window comes up as it was left.
#pragma once

#include <functional>
#include <string>

#include "engine/keys.hpp"
#include "engine/loop.hpp"
#include "engine/touch.hpp"

namespace engine::window {

void open(const launch_options& options);
void close();
void show_problem(const std::string& title, const std::string& message);  // with or without a window of the game's own
void set_full_screen(bool on);
bool full_screen();
void come_to_front();                // or at least ask for attention
bool in_front();                     // the keyboard is the game's
void resize(int width, int height);  // pixels

// Hands over what happened since the last call, oldest first. Touches carry content coordinates.
enum class change { resized, suspended, resumed, closed };
struct receiver {
    std::function<void(const touch_event&)> touch;
    std::function<void(const key_event&)> key;
    std::function<void(change)> changed;
};
void take_input(const receiver& to);

// One drawing of everything below `root`, then shown.
void draw(display_object& root);
int draw_calls();  // of the last drawing

// The same picture as a file, at a multiple of the screen's size; answers false when it can't be written.
bool save_screenshot(display_object& root, const std::string& png, float scale = 1);

}  // namespace engine::window
