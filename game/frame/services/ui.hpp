// What earlier folders call in game/ui: the loading picture, black bars, short messages, the coins.
#pragma once

#include <functional>
#include <string>

#include "engine/events.hpp"
#include "engine/geometry.hpp"
#include "game/frame/hook.hpp"

namespace services {

using engine::json;

struct loading_params {
    bool show_progress = true, keep_in_front = true;
    float start_progress = 0;                        // 0 to 1: where the bar of the first phase ends
};

struct loading_screen_service {
    // Answers the action that fades it out.
    hook<std::function<void()>(const loading_params&)> new_loading;
};
inline loading_screen_service lib_loading_screen;

struct restored_game_service {
    // Asks whether to keep the game of this save or to start a new one.
    hook<void(const json& save, std::function<void(bool keep)>)> ask =
        [](const json&, const std::function<void(bool)>& answer) { answer(true); };
};
inline restored_game_service restored_game;

struct overlay_service {
    hook<void()> load;             // the letterbox bars
};
inline overlay_service lib_overlay;

struct coin_counter_service {
    hook<void(int coins)> show_earned;               // so many whole ones, and the progress of the next
};
inline coin_counter_service coin_counter;

struct message_params {
    std::string text;
    float x = 0, y = 0, size = 16, distance = 50;
    engine::colour colour;
    double delay = 0, fadeout_delay = 100;
};

struct osd_service {
    hook<void(const message_params&)> show;          // a short message that rises and fades
};
inline osd_service osd;

}  // namespace services
