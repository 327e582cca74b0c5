// Values that are managed in the store's own remote configuration, read through its plug-in. Without that every fetch
// fails at once and every value is absent, so callers need no second way.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/events.hpp"

namespace lib_firebase {

using engine::json;
using fetched = std::function<void(const std::string& status)>;  // "failed", or what the plug-in says

void init_remote_config();
void fetch_remote_config(fetched callback);
void fetch_remote_config_with_timeout(fetched callback, double seconds);  // "failed" when the plug-in takes longer
void remote_config_fetch_only(fetched callback);                          // without making the values active …
void activate_last_fetched(fetched callback);                             // … which this does
void set_remote_config_defaults(const json& table);
void set_remote_config_cache_expiration(const json& value);
json get_remote_config_value(std::string_view key, std::string_view kind);  // kind: "integer", "boolean" …; null: absent

}  // namespace lib_firebase
