// The popups of the game: one at a time, opened by the name of its kind from anywhere, and the small helpers that the
// popups share with other screens. "data/popups.json" says what stands in each kind.
#pragma once

#include "game/frame/services/popups.hpp"
#include "game/popups/popup_host.hpp"

namespace lib_popups {

using params = services::popup_params;

inline engine::ref<popup_host> popups_interface;

void load();

// Screens without the heads-up display call it right before their first popup; with a host it changes nothing.
void init(engine::group& in, engine::point centre);
void destroy();

void show_popup(std::string_view kind, const params& params = {});
void close_popup();                       // as by its close button
void close_at_once();                     // without asking its close button
popup* open_popup();                      // null: none
bool is_enabled();                        // there is a host, and neither an opening nor an action is under way
bool on_back_button_pressed();            // true: consumed

void button_handler(const button_press& press);   // as if a button had been pressed; nothing while disabled
void _button_handler(const button_press& press);  // the action itself

bool videos_offered();                    // the build shows rewarded videos, and the player wants them
bool is_video_ready(std::string_view video_name);
void video_not_ready();                   // says so, and why

// A floating message in the middle of the screen.
void show_osd_info(std::string_view key, std::string_view group = "info", float size = 20);

bool is_within_bounds(const engine::display_object& object, const engine::touch_event& event);

// Shrinks first, or grows first with `up`; then it acts, as a button that was pressed.
void bounce(engine::display_object& object, std::function<void()> act = {}, bool up = false);

void set_max_width(engine::display_object& object, float max_width, float max_height = 0);  // shrinks, never enlarges
std::string comma_value(std::string number);                     // "1234567" becomes "1 234 567"
void set_grayscale(engine::display_object& object, bool flag);   // everything in it

}  // namespace lib_popups
