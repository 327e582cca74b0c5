// What earlier folders call in game/services to tell how the game is played, and what an ad has earned.
#pragma once

#include <string>
#include <string_view>

#include "engine/events.hpp"
#include "game/frame/hook.hpp"

namespace services {

using engine::json;

struct analytics_service {
    hook<void()> init;
    hook<void(std::string_view name, const json& params)> LogEvent, LogEvent_typed;
    hook<void(const std::string& report)> LogError;
    hook<void(std::string_view screen)> LogScreen;
};
inline analytics_service firebase_analytics;

struct attribution_service {
    hook<void()> init;
    hook<bool(const std::string& provider, const json& data)> log_impression;  // what an ad has earned
};
inline attribution_service lib_singular;

}  // namespace services
