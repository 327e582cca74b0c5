// Changes of scene behind the loading screen, and the makers of the game's round buttons.
#pragma once

#include "game/ui/round_button.hpp"

namespace lib_ui {

inline std::string effect_next = "crossFade";  // how scenes change when nobody says otherwise

// Stops and saves the room that is left, loads the next scene, and shows it when it is ready. Asking for the present
// scene opens it anew. `interstitial_flag`: an ad may come with the change.
void gotoScene_with_loading(std::string scene = "scene_hall", std::string effect = effect_next, double time = 250,
                            bool interstitial_flag = false, engine::json params = engine::json::object());

round_button& new_button(button_params params);
round_button& new_star_button(button_params params);

}  // namespace lib_ui
