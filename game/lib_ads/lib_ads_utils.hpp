// What the networks' adapters share: the consent that they pass on, and which of their reports reach the analytics.
#pragma once

#include <string>

namespace lib_ads_utils {

inline bool gdpr_request = false;            // the player is where ads need a consent
inline constexpr bool gdpr_consent = false;  // it is never taken as given

void log(const std::string& provider, const std::string& action);  // "rewarded_finished"

}  // namespace lib_ads_utils
