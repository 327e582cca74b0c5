#include "game/devtools/load.hpp"

#include "game/devtools/cheat_menu.hpp"
#include "game/devtools/simulated_ads.hpp"
#include "game/devtools/simulated_network.hpp"
#include "game/frame/services.hpp"

void devtools::load() {
    services::devtools.cheat_menu = cheat_menu::open;
    services::devtools.load_simulated_ads = simulated_ads::load_simulated_ads;
    new_simulated_network = [](const std::string& provider) { return std::make_unique<simulated_network>(provider); };
}
