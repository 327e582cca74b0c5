// Takes the game from launch to the hall: settings, session, save, services, then the first scene behind a loading screen.
#pragma once

#include "game/frame/tavrin_settings.hpp"

namespace start_up {

void begin(const settings_options& options = {});  // once, after every folder was loaded

}  // namespace start_up
