// What earlier folders call in game/services about our other games.
#pragma once

#include <string_view>

#include "engine/events.hpp"
#include "game/frame/hook.hpp"

class game_object;

namespace services {

using engine::json;

struct crosspromo_service {
    hook<game_object*(bool micro)> new_crosspromo_button;  // the caller places it; null: there is none

    // Screens about our other games.
    hook<bool()> initialized, all_data_ready;
    hook<void()> init;                               // reads what is stored, and downloads what is missing
    hook<json()> get_games_data;                     // {assets_data: [{app_sku, …}, …]}, as they follow each other
    hook<void(std::string_view app_sku)> new_crosspromo;  // opens them at this game, or at the first one
};
inline crosspromo_service lib_crosspromo_v3, lib_crosspromo_icon;

}  // namespace services
