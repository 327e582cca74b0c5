/*
 * Fills hooks with functions of this folder, so that code which calls through them needn't include
 * the classes behind them.
 */
#include "game/devtools/load.hpp"

#include "game/devtools/character_test.hpp"
#include "game/devtools/cheat_menu.hpp"
#include "game/devtools/minigames_menu.hpp"
#include "game/devtools/simulated_ads.hpp"
#include "game/devtools/simulated_network.hpp"
#include "game/frame/services/devtools.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/minigames/common/minigame_scene.hpp"

void devtools::load() {
    services::devtools.cheat_menu = cheat_menu::open;
    services::devtools.load_simulated_ads = simulated_ads::load_simulated_ads;
    // Tested once, when load() runs: the settings must be in place by then, or both scenes stay
    // undefined.
    if (tavrin_settings.debug) {
        minigames::define<character_test>("scene_character_test");
        minigames::define<minigames_menu>("scene_minigames");
    }
    new_simulated_network = [](const std::string& provider) { return std::make_unique<simulated_network>(provider); };
}
