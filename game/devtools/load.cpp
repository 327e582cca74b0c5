#include "game/devtools/load.hpp"

#include "game/devtools/simulated_ads.hpp"
#include "game/frame/services.hpp"

void devtools::load() { services::devtools.load_simulated_ads = simulated_ads::load_simulated_ads; }
