// What a call to a network's plug-in may be given, by the names that "data/ads/networks.json" uses.
#pragma once

#include "game/lib_ads/ad_hook.hpp"

// Null: there is no such value now, and the call isn't made.
engine::json call_value(const std::string& name, const ad_hook& hook);
