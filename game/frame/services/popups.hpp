// What earlier folders call in game/popups: `services::lib_popups.show_popup("settings", {})`.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/display/display_object.hpp"
#include "engine/events.hpp"
#include "game/frame/hook.hpp"

namespace services {

using engine::json;

struct popup_params {
    std::string room_name, video_name;
    int price = 0, reward = 0;                       // coins
    bool info = false;                               // tells about a running rent instead of offering one
    std::int64_t end_time = 0;                       // of that rent, seconds since 1970
    bool on_scene_show = false;                      // opened while its scene is still coming up
    json data = json::object();                      // what one kind alone reads: icon, title, ids …
    engine::ref<engine::mortal> owner = {};          // the callbacks die with it
    std::function<void(int choice)> callback = {};
    std::function<void()> video_callback = {}, pay_callback = {}, close_callback = {};
    std::function<void()> shop_closed = {};          // after a visit to the shop that this popup led to
};

struct popups_service {
    hook<void(engine::group& in, engine::point centre)> init;  // the one host; later calls change nothing
    hook<void(std::string_view kind, const popup_params&)> show_popup;
    hook<void()> close_at_once;                      // the open popup, without its animation
    hook<bool()> on_back_button_pressed;             // true: consumed
    hook<bool(std::string_view video)> is_video_ready;  // and the player wants videos
    hook<void()> video_not_ready;                    // says so
    hook<void(std::string_view button)> button_handler;  // as if it had been pressed; only while enabled
    hook<void(std::string_view button)> _button_handler; // the action itself
};
inline popups_service lib_popups;

}  // namespace services
