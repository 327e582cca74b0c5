// Asks grown-ups whose law protects their data whether ad networks may use them, by the phone's consent plug-in, and tells
// the ad mediator whether it may start. Without the setting `show_cmp` or the plug-in nobody is asked, and nobody waits.
#pragma once

#include <functional>
#include <optional>

#include "engine/touch.hpp"
#include "game/display/game_object.hpp"

namespace lib_cmp {

using engine::json;

// The button that shows the consent again.
struct button_def {
    std::string icon = "images/ui/popups/gdpr/gdpr_icon.png";
    float width = 40, height = 38, offset_x = 10, offset_y = 10;  // from the left and the lower edge of the screen
    std::optional<float> x = {}, y = {};                          // its middle; absent: by the offsets
    engine::ref<engine::group> group = {};                        // null: the stage
    std::function<bool()> check_enabled = {};                     // false: the press is ignored
    std::function<void(const engine::touch_event&)> on_began = {}, on_ended = {};
};

struct init_params {
    bool display_consent = false;          // asks at once those who must be asked
    bool fullscreen = false;
    bool settings_button = false;          // makes the button, for those who must be asked
    lib_cmp::button_def button_def = {};
    std::function<void(const json& event)> callback = {};  // {result: "success" …, is_gdpr}
};

void init(const init_params& params);
void destroy();                            // the button

bool is_subject_to_gdpr();
bool is_consent_given();
bool is_consent_accepted();                // to all of it
json get_all_consentables(), get_all_extra_vendors();
bool can_display_ads();                    // false: a consent is still missing
void show_gdpr_settings();

}  // namespace lib_cmp
