// What earlier folders call in game/services about privacy.
#pragma once

#include <functional>
#include <string>

#include "game/frame/hook.hpp"

namespace services {

struct consent_service {
    hook<void(bool display_consent, std::function<void(const std::string& result)>)> init;
    hook<bool()> is_subject_to_gdpr, is_consent_accepted;
    hook<bool()> can_display_ads = [] { return true; };  // false: a consent is still missing
    hook<void()> show_gdpr_settings;
};
inline consent_service lib_cmp;

struct privacy_notice_service {
    hook<void()> load;                               // the first room of a run may tell how privacy is kept
};
inline privacy_notice_service lib_gdpr_notice;

}  // namespace services
