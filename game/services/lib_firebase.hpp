// The store's own service: values that are managed there, and the analytics events and error reports that it collects.
// Without its plug-in every fetch fails at once, every value is absent and nothing leaves the game, so callers need no
// second way.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/events.hpp"

namespace lib_firebase {

using engine::json;
// `status`: "failed", or what the plug-in says; `why` it failed, if that is known.
using fetched = std::function<void(const std::string& status, const std::string& why)>;

void init_remote_config();
void fetch_remote_config(fetched callback);
// "failed" and "fetch timeout" when the plug-in takes longer; without `seconds` as long as `firebase_remote_config_timeout`
// allows.
void fetch_remote_config_with_timeout(fetched callback, std::optional<double> seconds = {});
void remote_config_fetch_only(fetched callback);                          // without making the values active …
void activate_last_fetched(fetched callback);                             // … which this does
void set_remote_config_defaults(const json& table);
void set_remote_config_cache_expiration(const json& value);
json get_remote_config_value(std::string_view key, std::string_view kind);  // kind: "integer", "boolean" …; null: absent

// Asked for in debug builds, so that the service's own logs tell which installation this is.
void get_firebase_installation_id();
void get_firebase_installation_auth_token();

void carry_analytics();                                                   // from now on `utils::logEvent` reaches the service

}  // namespace lib_firebase
