// What the networks' adapters share: the consent that they pass on, and which of their reports reach the analytics.
#pragma once

#include <string>

#include "engine/events.hpp"

namespace lib_ads_utils {

inline bool gdpr_request = false;            // the player is where ads need a consent
inline constexpr bool gdpr_consent = false;  // it is never taken as given

void log(const std::string& provider, const std::string& action);  // "rewarded_finished"
engine::json get_test_devices(const std::string& store);  // ids that networks serve test ads to; null: the store has none
engine::json get_lib_ads_config_json();  // all networks switched on, as "data/ads/lib_ads_config.json" has them; also printed

}  // namespace lib_ads_utils
