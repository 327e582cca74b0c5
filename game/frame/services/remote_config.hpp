// What earlier folders call in game/services for the settings that a server may change.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/events.hpp"
#include "game/frame/hook.hpp"

namespace services {

using engine::json;

// The reply arrives as the global event "remote_config_event" {status: "refresh" | "error", response, info}.
struct remote_config_service {
    hook<void()> get_config;
};
inline remote_config_service lib_remote_config;

struct firebase_service {
    hook<void()> init_remote_config;
    hook<void(std::function<void(const std::string& status, const std::string& why)>)> fetch_remote_config =
        [](const auto& callback) { callback("failed", ""); };
    hook<json(std::string_view key, std::string_view kind)> get_remote_config_value;
    hook<void()> get_firebase_installation_id, get_firebase_installation_auth_token;
};
inline firebase_service lib_firebase;

}  // namespace services
